-- The mage: stuns, shields and runs from blows.
local P = require "Config.Pieces"

return {
  role = {
    id = 3, name = "Mage",
    hp_max = 900, hp_recovery = 30,
    energy_max = 5, energy_recovery = 1, energy_recovery_cycle = 25,
    charge_max = 100, charge_recovery = 1,
    speed = 23, radius = 35, height = 160, collect_radius = 60,
    star_power_protect = 10, star_top_height = 200,
    camera_y_scale = 50, camera_fov = 40,
  },
  skin = {id = 3, role_char = "Mage"},
  bullets = {
    {id = 3, name = "Orb", name_res = "Orb"},
  },

  skills = {
    {
      id = 1301, name = "Orb", type = 1, cd = 14, hasIcon = true,
      op = {id = 5, type = 1, width = 60, height = 600, lockingRange = 600, favorite = 1, tex = {{texID = 1}}},
      actions = {{
        id = 1, duration = 10, animation = "Attack_01", type = 1,
        projectile = {bullets = {
          {id = 1, bulletId = 3, count = 1, frame = 4, height = 40, radius = 25, speed = 60, t1 = 10, splashRadius = 80, destroyDelay = 5},
        }},
        effects = {
          {id = 1, type = 0, value = -110, filters = P.enemies()},
        },
      }},
    },
    {
      -- Stuns all around.
      id = 1302, name = "Daze", type = 2, energy = 2, cd = 150, hasIcon = true,
      op = {id = 4, type = 0, radius = 250, tex = {{texID = 1}}},
      actions = {{
        id = 1, duration = 10, animation = "Attack_02",
        projectile = P.circle(250),
        effects = {
          {id = 1, type = 5, frame = 5, states = {{type = 2, duration = 20}}, filters = P.enemies()},
        },
      }},
    },
    {
      -- Heals the mage, whom nothing hurts for three seconds.
      id = 1303, name = "Shield", type = 2, energy = 2, cd = 180, hasIcon = true,
      op = {id = 4, type = 0, radius = 60, tex = {{texID = 1}}},
      actions = {{
        id = 1, duration = 6, animation = "Attack_03", canMove = true, canRotate = true,
        effects = {
          {id = 1, type = 5, frame = 2, states = {{type = 12, duration = 45}}, filters = P.itself()},
          {id = 2, type = 0, frame = 3, value = 150, filters = P.itself()},
        },
      }},
    },
  },

  passives = {
    {
      -- Runs faster for a second after a blow.
      id = 2101, name = "Panic", cd = 75, events = {"RoleDamageHP"},
      actions = {{
        id = 1, duration = 1,
        effects = {
          {id = 1, type = 5, states = {{type = 0, attr = "AttrSpeedBonus", value = 40, duration = 15}}, filters = P.itself()},
        },
      }},
    },
  },
}
