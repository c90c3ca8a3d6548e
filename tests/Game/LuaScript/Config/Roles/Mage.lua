-- The mage, an owl. Can stun enemies and shield itself, and runs faster after being hit.
local P = require "Config.Pieces"
local Effect, State = Game.EffectType, Game.EffectStateType

return {
  role = {
    id = 3, name = "Mage",
    hp_max = 900, hp_recovery = 30,
    energy_max = 5, energy_recovery = 1, energy_recovery_cycle = 25,
    charge_max = 100, charge_recovery = 1,
    speed = 23, radius = 35, height = 160, collect_radius = 75,
    star_power_protect = 10, star_top_height = 240,
    camera_y_scale = 50, camera_fov = 40,
  },
  skin = {id = 3, role_char = "Mage"},
  bullets = {
    {id = 3, name = "Orb", name_res = "Orb"},
  },

  skills = {
    {
      id = 1301, name = "Orb", type = Game.SkillType.Attack, cd = 14, hasIcon = false,
      op = P.aim_line(60, 600, 600),
      actions = {{
        duration = 10, animation = "Attack_01", type = Game.ActionProjectileType.Range,
        projectile = {bullets = {
          {bulletId = 3, count = 1, frame = 4, height = 40, radius = 25, speed = 60, t1 = 10, splashRadius = 80, destroyDelay = 5},
        }},
        effects = {
          {type = Effect.HpEffect, value = -110, filters = P.enemies()},
        },
      }},
    },
    {
      -- Stuns all enemies around the role.
      id = 1302, name = "Daze", type = Game.SkillType.Skill, energy = 2, cd = 150, hasIcon = false,
      op = P.aim_around(250),
      actions = {{
        duration = 10, animation = "Attack_02",
        projectile = P.circle(250),
        effects = {
          {type = Effect.AddStateEffect, frame = 5, states = {{type = State.EffectStunState, duration = 20}}, filters = P.enemies()},
        },
      }},
    },
    {
      -- Heals the mage and makes it invincible for three seconds.
      id = 1303, name = "Shield", type = Game.SkillType.Skill, energy = 2, cd = 180, hasIcon = false,
      op = P.aim_around(60),
      actions = {{
        duration = 6, animation = "Attack_03", canMove = true, canRotate = true,
        effects = {
          {type = Effect.AddStateEffect, frame = 2, states = {{type = State.EffectInvincibleState, duration = 45, gfx = "Guard"}}, filters = P.itself()},
          {type = Effect.HpEffect, frame = 3, value = 150, filters = P.itself()},
        },
      }},
    },
  },

  passives = {
    {
      -- Runs faster for a second after being hit.
      id = 2101, name = "Panic", cd = 75, events = {"RoleDamageHP"},
      actions = {{
        duration = 1,
        effects = {
          {
            type = Effect.AddStateEffect, filters = P.itself(),
            states = {{type = State.EffectAttributeState, attr = "AttrSpeedBonus", value = 40, duration = 15}},
          },
        },
      }},
    },
  },
}
