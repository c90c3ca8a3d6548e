-- What every role can do. The modes name these skills.
local P = require "Config.Pieces"
local Effect, State = Game.EffectType, Game.EffectStateType

return {
  passives = {
    {
      -- A berry heals and gives energy.
      id = 2001, name = "Eat", events = {"RoleFoodCollect"},
      conditions = {{meta = "IdCondition", v1 = "food", op = "==", v2 = "101"}},
      actions = {{
        duration = 1,
        effects = {
          {type = Effect.HpEffect, value = 60, filters = P.itself()},
          {type = Effect.EnergyEffect, value = 1, filters = P.itself()},
        },
      }},
    },
    {
      -- Lets a role that pushes against high ground pull itself up. A new life needs it again.
      id = 2002, name = "Climb", events = {"RoleInitComplete", "RoleEndRevive"},
      actions = {{
        duration = 1,
        effects = {
          {type = Effect.AddStateEffect, states = {{type = State.EffectTagState, duration = 1000000, tags = {"climb"}}}, filters = P.itself()},
        },
      }},
    },
    {
      -- A bot has no stick to aim with: whatever it uses, it turns to its nearest enemy.
      id = 2005, name = "Aim", events = {"Skill_1_Use", "Skill_2_Use", "Skill_3_Use"},
      conditions = {{meta = "TagCondition", v1 = "self", op = "in", v2 = "ai"}},
      actions = {{duration = 1, lockingRange = 600, favorite = Game.ActionFavoriteType.NearestEnemy}},
    },
    {
      -- The button that shows at a climbing place: a jump to its other end.
      id = 2003, name = "ClimbJump", skillTags = {"climb"}, cd = 45, events = {"RoleUseClimb"},
      actions = {{
        duration = 12,
        effects = {
          {type = Effect.CurveEffect, animEffectType = Game.AnimationEffectType.Jump, duration = 12, top = 150, filters = P.itself()},
        },
      }},
    },
    {
      -- The button that shows at a diving place: a jump into the water, where it can swim for ten seconds.
      id = 2004, name = "Dive", skillTags = {"swim"}, cd = 45, events = {"RoleUseSwim"},
      actions = {{
        duration = 12,
        effects = {
          {type = Effect.AddStateEffect, states = {{type = State.EffectSwimState, duration = 150, exp_duration = "300"}}, filters = P.itself()},
          {type = Effect.CurveEffect, animEffectType = Game.AnimationEffectType.Jump, duration = 12, top = 150, filters = P.itself()},
        },
      }},
    },
  },
}
