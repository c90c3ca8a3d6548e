-- The sword fighter: strong when close.
local P = require "Config.Pieces"

return {
  role = {
    id = 1, name = "Blade",
    hp_max = 1200, hp_recovery = 40,
    energy_max = 3, energy_recovery = 1, energy_recovery_cycle = 30,
    charge_max = 100, charge_recovery = 1,
    speed = 24, radius = 40, height = 160, collect_radius = 60,
    star_power_protect = 10, star_top_height = 200,
    camera_y_scale = 50, camera_fov = 40,
  },
  skin = {id = 1, role_char = "Blade"},

  skills = {
    {
      id = 1101, name = "Slash", type = 1, cd = 12, hasIcon = true,
      op = {id = 2, type = 1, radius = 200, lockingRange = 300, favorite = 1, tex = {{texID = 1}}},
      actions = {{
        id = 1, duration = 9, animation = "Attack_01",
        projectile = P.fan(200, 120),
        effects = {
          {id = 1, type = 0, frame = 4, value = -120, hpNumFrameType = 2, filters = P.enemies()},
        },
      }},
    },
    {
      -- Runs forward and cuts whoever is near at the end.
      id = 1102, name = "Dash", type = 2, energy = 1, cd = 60, hasIcon = true,
      op = {id = 5, type = 1, width = 80, height = 350, lockingRange = 400, favorite = 1, tex = {{texID = 1}}},
      actions = {{
        id = 1, duration = 12, animation = "Attack_02",
        projectile = P.circle(150),
        effects = {
          {id = 1, type = 3, frame = 1, speed = 55, t1 = 6, stopCondition = 1, toward = 1, filters = P.itself_in_range()},
          {id = 2, type = 0, frame = 8, value = -100, filters = P.enemies()},
        },
      }},
    },
    {
      -- Hits all around and throws them back.
      id = 1103, name = "Whirl", type = 2, energy = 2, cd = 120, hasIcon = true,
      op = {id = 4, type = 0, radius = 220, tex = {{texID = 1}}},
      actions = {{
        id = 1, duration = 15, animation = "Attack_03", canMove = true,
        projectile = P.circle(220),
        effects = {
          {id = 1, type = 0, frame = 5, value = -80, filters = P.enemies()},
          {id = 2, type = 3, frame = 10, animEffectType = 1, toward = 2, speed = 40, t1 = 5, stopCondition = 1, restoreTime = 8, filters = P.enemies()},
        },
      }},
    },
  },
}
