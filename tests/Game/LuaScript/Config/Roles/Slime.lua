-- A neutral creature. When it is hit, it damages nearby roles of all teams.
local P = require "Config.Pieces"
local Effect = Game.EffectType

return {
  role = {
    id = 90, name = "Slime",
    hp_max = 400, energy_max = 1, charge_max = 1, charge_recovery = 1,
    speed = 10, radius = 40, height = 80,
  },
  skin = {id = 90, role_char = "Slime"},
  items = {
    {id = 401, name = "Slime", type = Game.DynamicItemType.Role, skin_id = 90},
  },

  passives = {
    {
      id = 2901, name = "Thorns", cd = 15, events = {"RoleDamageHP"},
      actions = {{
        duration = 3,
        projectile = P.circle(120),
        effects = {
          {type = Effect.HpEffect, frame = 2, value = -30, filters = P.enemies()},
        },
      }},
    },
  },
}
