-- A neutral creature that stings whoever stands close when it is hit.
local P = require "Config.Pieces"

return {
  role = {
    id = 90, name = "Slime",
    hp_max = 400, energy_max = 1, charge_max = 1, charge_recovery = 1,
    speed = 10, radius = 40, height = 80,
  },
  skin = {id = 90, role_char = "Slime"},
  items = {
    {id = 401, name = "Slime", type = 3, skin_id = 90},
  },

  passives = {
    {
      id = 2901, name = "Thorns", cd = 15, events = {"RoleDamageHP"},
      actions = {{
        id = 1, duration = 3,
        projectile = P.circle(120),
        effects = {
          {id = 1, type = 0, frame = 2, value = -30, filters = P.enemies()},
        },
      }},
    },
  },
}
