-- The sword fighter, a fox. Strong at close range.
local P = require "Config.Pieces"
local Effect = Game.EffectType

return {
  role = {
    id = 1, name = "Blade",
    hp_max = 1150, hp_recovery = 20,
    energy_max = 3, energy_recovery = 1, energy_recovery_cycle = 30,
    charge_max = 100, charge_recovery = 1,
    speed = 24, radius = 40, height = 160, collect_radius = 75,
    star_power_protect = 10, star_top_height = 262,
    camera_y_scale = 50, camera_fov = 40,
  },
  skin = {id = 1, role_char = "Blade"},

  skills = {
    {
      -- Each attack moves the role a step forward, so that enemies can't simply walk away.
      id = 1101, name = "Slash", type = Game.SkillType.Attack, cd = 12, hasIcon = true,
      audio = {name = "Blade_Slash", loop = false},
      op = P.aim_fan(300, 350),
      actions = {{
        duration = 8, animation = "Attack_01",
        projectile = P.fan(220, 140),
        effects = {
          {
            type = Effect.ShiftEffect, frame = 1, speed = 45, t1 = 2, stopCondition = Game.StopConditionType.Col_ColliderOrEnemy,
            toward = Game.TowardType.Positive, filters = P.itself_in_range(),
          },
          {type = Effect.HpEffect, frame = 3, value = -105, hpNumFrameType = Game.HpNumFrameType.Middle, filters = P.enemies()},
          {type = Effect.AddStateEffect, frame = 3, states = {P.slow(30, 10)}, filters = P.enemies()},
        },
      }},
    },
    {
      -- Dashes forward. At the end of the dash, hits all enemies nearby and slows them down.
      id = 1102, name = "Dash", type = Game.SkillType.Skill, energy = 1, cd = 60, hasIcon = true,
      audio = {name = "Blade_Dash", loop = false},
      op = P.aim_line(80, 350, 450),
      actions = {
        {
          duration = 7, animation = "Attack_02",
          projectile = P.circle(150),
          effects = {
            {
              type = Effect.ShiftEffect, frame = 1, speed = 55, t1 = 6, stopCondition = Game.StopConditionType.Col_ColliderOrEnemy,
              collide_radius = 90, toward = Game.TowardType.Positive, filters = P.itself_in_range(),
            },
          },
          next = {{nextEvent = "Skill_AJP_ShiftComplete", nextActionId = 2}, {nextEvent = "Skill_AJP_ActionComplete", nextActionId = 2}},
        },
        {
          duration = 6, animation = "Attack_04",
          projectile = P.circle(150),
          effects = {
            {type = Effect.HpEffect, frame = 2, value = -90, hpNumFrameType = Game.HpNumFrameType.Middle, filters = P.enemies()},
            {type = Effect.AddStateEffect, frame = 2, states = {P.slow(40, 20)}, filters = P.enemies()},
            P.jolt(2),
          },
        },
      },
    },
    {
      -- Hits all enemies around the role twice. The first hit pulls them closer, so that they can't escape the second one.
      id = 1103, name = "Whirl", type = Game.SkillType.Skill, energy = 2, cd = 120, hasIcon = true,
      audio = {name = "Blade_Whirl", loop = false},
      op = P.aim_around(220),
      actions = {{
        duration = 14, animation = "Attack_03", canMove = true,
        projectile = P.circle(220),
        effects = {
          {type = Effect.HpEffect, frame = 4, value = -110, hpNumFrameType = Game.HpNumFrameType.Middle, filters = P.enemies()},
          {
            type = Effect.ShiftEffect, frame = 4, speed = -30, t1 = 4, stopCondition = Game.StopConditionType.Col_Collider,
            toward = Game.TowardType.Positive, filters = P.enemies(),
          },
          {type = Effect.HpEffect, frame = 9, value = -110, hpNumFrameType = Game.HpNumFrameType.Middle, filters = P.enemies()},
          P.jolt(4), P.jolt(9),
        },
      }},
    },
  },
}
