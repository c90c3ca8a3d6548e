-- The mage, an owl. Can stun enemies and shield itself, and runs faster after being hit.
local P = require "Config.Pieces"
local Effect, State = Game.EffectType, Game.EffectStateType

return {
  role = {
    id = 3, name = "Mage",
    hp_max = 810, hp_recovery = 60,
    energy_max = 5, energy_recovery = 1, energy_recovery_cycle = 25,
    charge_max = 100, charge_recovery = 1,
    speed = 23, radius = 35, height = 160, collect_radius = 75,
    star_power_protect = 10, star_top_height = 282,
    camera_y_scale = 50, camera_fov = 40,
  },
  skin = {id = 3, role_char = "Mage"},
  bullets = {
    {id = 3, name = "Orb", name_res = "Orb"},
  },

  skills = {
    {
      -- Fires an orb. At an obstacle or the end of its flight, it explodes and hits all enemies nearby.
      id = 1301, name = "Orb", type = Game.SkillType.Attack, cd = 14, hasIcon = true,
      audio = {name = "Mage_Orb", loop = false},
      op = P.aim_line(60, 600, 600),
      actions = {{
        duration = 8, animation = "Attack_01", type = Game.ActionProjectileType.Range,
        projectile = {bullets = {
          {bulletId = 3, count = 1, frame = 3, height = 40, radius = 25, speed = 55, t1 = 10, splashRadius = 80, destroyDelay = 5},
        }},
        effects = {
          {type = Effect.HpEffect, value = -90, hpNumFrameType = Game.HpNumFrameType.Middle, filters = P.enemies()},
        },
      }},
    },
    {
      -- Stuns all enemies around the role.
      id = 1302, name = "Daze", type = Game.SkillType.Skill, energy = 2, cd = 150, hasIcon = true,
      audio = {name = "Mage_Daze", loop = false},
      op = P.aim_around(250),
      actions = {{
        duration = 9, animation = "Attack_02",
        projectile = P.circle(250),
        effects = {
          {type = Effect.HpEffect, frame = 4, value = -60, hpNumFrameType = Game.HpNumFrameType.Small, filters = P.enemies()},
          {type = Effect.AddStateEffect, frame = 4, states = {{type = State.EffectStunState, duration = 20}}, filters = P.enemies()},
          P.jolt(4),
        },
      }},
    },
    {
      -- Makes the mage invincible for three seconds and knocks back enemies that come close.
      id = 1303, name = "Shield", type = Game.SkillType.Skill, energy = 3, cd = 240, hasIcon = true,
      audio = {name = "Mage_Shield", loop = false},
      op = P.aim_around(130),
      actions = {{
        duration = 9, animation = "Attack_03", canMove = true, canRotate = true,
        effects = {
          {
            type = Effect.AddStateEffect, frame = 2, filters = P.itself(),
            states = {
              {type = State.EffectInvincibleState, duration = 45, gfx = "Mage_Shield"},
              {
                type = State.EffectAuraState, duration = 45, radius = 130, cd = 2, interval = 15,
                effects = {
                  {type = Effect.HpEffect, value = -42, hpNumFrameType = Game.HpNumFrameType.Small, filters = P.enemies()},
                  {
                    type = Effect.ShiftEffect, speed = 45, t1 = 5, stopCondition = Game.StopConditionType.Col_Collider,
                    toward = Game.TowardType.Negative, animEffectType = Game.AnimationEffectType.HitBack, filters = P.enemies(),
                  },
                },
              },
            },
          },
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
