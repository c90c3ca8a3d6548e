-- The sword fighter, a fox. Strong at close range.
local P = require "Config.Pieces"
local Effect = Game.EffectType

return {
  role = {
    id = 1, name = "Blade",
    hp_max = 1200, hp_recovery = 40,
    energy_max = 3, energy_recovery = 1, energy_recovery_cycle = 30,
    charge_max = 100, charge_recovery = 1,
    speed = 24, radius = 40, height = 160, collect_radius = 75,
    star_power_protect = 10, star_top_height = 220,
    camera_y_scale = 50, camera_fov = 40,
  },
  skin = {id = 1, role_char = "Mage"},

  skills = {
    {
      id = 1101, name = "Slash", type = Game.SkillType.Attack, cd = 12, hasIcon = false,
      op = P.aim_fan(200, 300),
      actions = {{
        duration = 9, animation = "Attack_01",
        projectile = P.fan(200, 120),
        effects = {
          {type = Effect.HpEffect, frame = 4, value = -120, hpNumFrameType = Game.HpNumFrameType.Middle, filters = P.enemies()},
        },
      }},
    },
    {
      -- Dashes forward. At the end of the dash, hits all enemies nearby.
      id = 1102, name = "Dash", type = Game.SkillType.Skill, energy = 1, cd = 60, hasIcon = false,
      op = P.aim_line(80, 350, 400),
      actions = {{
        duration = 12, animation = "Attack_02",
        projectile = P.circle(150),
        effects = {
          {
            type = Effect.ShiftEffect, frame = 1, speed = 55, t1 = 6, stopCondition = Game.StopConditionType.Col_Collider,
            toward = Game.TowardType.Positive, filters = P.itself_in_range(),
          },
          {type = Effect.HpEffect, frame = 8, value = -100, filters = P.enemies()},
        },
      }},
    },
    {
      -- Hits all enemies around the role and then knocks them back.
      id = 1103, name = "Whirl", type = Game.SkillType.Skill, energy = 2, cd = 120, hasIcon = false,
      op = P.aim_around(220),
      actions = {{
        duration = 15, animation = "Attack_03", canMove = true,
        projectile = P.circle(220),
        effects = {
          {type = Effect.HpEffect, frame = 5, value = -80, filters = P.enemies()},
          {
            type = Effect.ShiftEffect, frame = 10, speed = 40, t1 = 5, stopCondition = Game.StopConditionType.Col_Collider,
            toward = Game.TowardType.Negative, animEffectType = Game.AnimationEffectType.HitBack, restoreTime = 8, filters = P.enemies(),
          },
        },
      }},
    },
  },
}
