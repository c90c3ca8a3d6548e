-- The archer, a hare. Moves fast and attacks from a distance, but has low HP.
local P = require "Config.Pieces"
local Effect = Game.EffectType

local function throw(is_aimed)
  return {
    duration = 12, animation = "Attack_03", type = Game.ActionProjectileType.Range,
    projectile = {bullets = {
      {
        bulletType = Game.BulletType.Curve, bulletId = 2, count = 1, frame = 4, distance = 300, duration = 12, top = 250,
        isFree = is_aimed, height = 40, radius = 20, splashRadius = 150, destroyDelay = 8,
      },
    }},
    effects = {
      {
        type = Effect.HpEffect, value = -200, filters = P.enemies(),
        hpNumFrameType = Game.HpNumFrameType.Big, hpBarEffectType = Game.HpBarEffectType.Shine,
      },
      {
        type = Effect.ShiftEffect, speed = 40, t1 = 5, stopCondition = Game.StopConditionType.Col_Collider,
        direction = Game.DirectionType.BulletVictimCenter, toward = Game.TowardType.Negative,
        animEffectType = Game.AnimationEffectType.HitBack, filters = P.enemies(),
      },
      {type = Effect.DestroyColliderEffect, value = 5, squashDuration = 60},
      P.jolt(),
    },
  }
end

return {
  role = {
    id = 2, name = "Archer",
    hp_max = 830, hp_recovery = 30,
    energy_max = 4, energy_recovery = 1, energy_recovery_cycle = 25,
    charge_max = 100, charge_recovery = 1,
    speed = 25, radius = 35, height = 160, collect_radius = 75,
    star_power_protect = 10, star_top_height = 292,
    camera_y_scale = 50, camera_fov = 40,
  },
  skin = {id = 2, role_char = "Archer"},
  bullets = {
    {id = 1, name = "Arrow", name_res = "Arrow"},
    {id = 2, name = "Bomb", name_res = "Bomb"},
  },

  skills = {
    {
      id = 1201, name = "Shot", type = Game.SkillType.Attack, cd = 10, hasIcon = true,
      audio = {name = "Archer_Shot", loop = false},
      op = P.aim_line(40, 650, 650),
      actions = {{
        duration = 7, animation = "Attack_01", type = Game.ActionProjectileType.Range,
        projectile = {bullets = {
          {bulletId = 1, count = 1, frame = 2, height = 40, radius = 15, speed = 80, t1 = 8, splashRadius = 10, destroyDelay = 3},
        }},
        effects = {
          {type = Effect.HpEffect, value = -130, hpNumFrameType = Game.HpNumFrameType.Middle, filters = P.enemies()},
        },
      }},
    },
    {
      -- Fires three arrows at once, which slow down their targets.
      id = 1202, name = "Volley", type = Game.SkillType.Skill, energy = 1, cd = 75, hasIcon = true,
      audio = {name = "Archer_Volley", loop = false},
      op = P.aim_cone(550, 550),
      actions = {{
        duration = 10, animation = "Attack_02", type = Game.ActionProjectileType.Range,
        projectile = {bullets = {
          {bulletId = 1, count = 3, angle = 40, frame = 3, height = 40, radius = 15, speed = 80, t1 = 7, splashRadius = 10, destroyDelay = 3},
        }},
        effects = {
          {type = Effect.HpEffect, value = -115, hpNumFrameType = Game.HpNumFrameType.Small, filters = P.enemies()},
          {type = Effect.AddStateEffect, states = {P.slow(25, 15)}, filters = P.enemies()},
        },
      }},
    },
    {
      -- Throws a bomb to the position at which the player aims, even over walls. The bomb knocks back enemies and destroys crates.
      id = 1203, name = "Bomb", type = Game.SkillType.Skill, energy = 2, cd = 120, hasIcon = true,
      audio = {name = "Archer_Bomb", loop = false},
      op = P.aim_throw(150, 100, 550, 250),
      actions = {
        -- Bots can't aim, so they continue with action 3. Players continue with action 2, which throws the bomb to the aimed position.
        -- The entry for players needs no condition, because the last of these two entries is checked first.
        {duration = 0, next = {
          {nextEvent = "Skill_AJP_ActionComplete", nextActionId = 2},
          {nextEvent = "Skill_AJP_ActionComplete", nextActionId = 3, nextConditions = {{meta = "TagCondition", v1 = "self", op = "in", v2 = "ai"}}},
        }},
        throw(true), throw(false),
      },
    },
  },
}
