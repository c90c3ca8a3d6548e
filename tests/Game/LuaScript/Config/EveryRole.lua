-- Passive skills for all roles. A game mode enables them by listing their IDs in its `passives`.
local P = require "Config.Pieces"
local Effect, State = Game.EffectType, Game.EffectStateType

return {
  passives = {
    {
      -- Eating a berry restores HP and energy.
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
      -- Lets roles climb ledges by moving against them. Roles lose the tag "climb" when they die, so they get it again after each respawn.
      id = 2002, name = "Climb", events = {"RoleInitComplete", "RoleEndRevive"},
      actions = {{
        duration = 1,
        effects = {
          {type = Effect.AddStateEffect, states = {{type = State.EffectTagState, duration = 1000000, tags = {"climb"}}}, filters = P.itself()},
        },
      }},
    },
    {
      -- Bots can't aim, so this turns them towards the nearest enemy when they use a skill.
      id = 2005, name = "Aim", events = {"Skill_1_Use", "Skill_2_Use", "Skill_3_Use"},
      conditions = {{meta = "TagCondition", v1 = "self", op = "in", v2 = "ai"}},
      actions = {{duration = 1, lockingRange = 600, favorite = Game.ActionFavoriteType.NearestEnemy}},
    },
    {
      -- Started with the button that appears in a climb area. The role jumps to the landing point of that area.
      id = 2003, name = "ClimbJump", skillTags = {"climb"}, cd = 45, events = {"RoleUseClimb"},
      actions = {{
        duration = 12,
        effects = {
          {type = Effect.CurveEffect, animEffectType = Game.AnimationEffectType.Jump, duration = 12, top = 150, filters = P.itself()},
        },
      }},
    },
    {
      -- Started with the button that appears in a dive area. The role jumps into the water and can swim there for 10 seconds (`duration`).
      -- Then it starts to drown. `exp_duration` ends its ability to swim after 20 seconds, wherever the role is.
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
