-- What every role can do. The modes name these skills.
local P = require "Config.Pieces"

return {
  passives = {
    {
      -- A berry heals and gives energy.
      id = 2001, name = "Eat", events = {"RoleFoodCollect"},
      actions = {{
        id = 1, duration = 1,
        effects = {
          {id = 1, type = 0, value = 60, filters = P.itself()},
          {id = 2, type = 1, value = 1, filters = P.itself()},
        },
      }},
    },
    {
      -- Lets a role that pushes against high ground pull itself up. A new life needs it again.
      id = 2002, name = "Climb", events = {"RoleInitComplete", "RoleEndRevive"},
      actions = {{
        id = 1, duration = 1,
        effects = {
          {id = 1, type = 5, states = {{type = 18, duration = 1000000, tags = {"climb"}}}, filters = P.itself()},
        },
      }},
    },
    {
      -- The button that shows at a climbing place: a jump to its other end.
      id = 2003, name = "ClimbJump", skillTags = {"climb"}, cd = 45, events = {"RoleUseClimb"},
      actions = {{
        id = 1, duration = 12,
        effects = {
          {id = 1, type = 4, animEffectType = 3, duration = 12, top = 150, filters = P.itself()},
        },
      }},
    },
  },
}
