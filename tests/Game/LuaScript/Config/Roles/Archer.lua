-- The archer, a hare. Moves fast and attacks from a distance, but has low HP.
local P = require "Config.Pieces"
local Effect = Game.EffectType

return {
  role = {
    id = 2, name = "Archer",
    hp_max = 800, hp_recovery = 30,
    energy_max = 4, energy_recovery = 1, energy_recovery_cycle = 25,
    charge_max = 100, charge_recovery = 1,
    speed = 25, radius = 35, height = 160, collect_radius = 75,
    star_power_protect = 10, star_top_height = 250,
    camera_y_scale = 50, camera_fov = 40,
  },
  skin = {id = 2, role_char = "Mage"},
  bullets = {
    {id = 1, name = "Arrow", name_res = "Orb"},
    {id = 2, name = "Bomb", name_res = "Orb"},
  },

  skills = {
    {
      id = 1201, name = "Shot", type = Game.SkillType.Attack, cd = 10, hasIcon = false,
      op = P.aim_line(40, 700, 700),
      actions = {{
        duration = 8, animation = "Attack_01", type = Game.ActionProjectileType.Range,
        projectile = {bullets = {
          {bulletId = 1, count = 1, frame = 3, height = 40, radius = 15, speed = 90, t1 = 8, splashRadius = 10, destroyDelay = 3},
        }},
        effects = {
          {type = Effect.HpEffect, value = -90, filters = P.enemies()},
        },
      }},
    },
    {
      -- Fires three arrows at once.
      id = 1202, name = "Volley", type = Game.SkillType.Skill, energy = 1, cd = 75, hasIcon = false,
      op = P.aim_cone(600, 600),
      actions = {{
        duration = 10, animation = "Attack_02", type = Game.ActionProjectileType.Range,
        projectile = {bullets = {
          {bulletId = 1, count = 3, angle = 40, frame = 3, height = 40, radius = 15, speed = 90, t1 = 7, splashRadius = 10, destroyDelay = 3},
        }},
        effects = {
          {type = Effect.HpEffect, value = -80, filters = P.enemies()},
        },
      }},
    },
    {
      -- Throws a bomb to where the player aims, even over walls. The bomb destroys crates.
      id = 1203, name = "Bomb", type = Game.SkillType.Skill, energy = 2, cd = 120, hasIcon = false,
      op = P.aim_throw(150, 100, 600, 250),
      actions = {{
        duration = 12, animation = "Attack_03", type = Game.ActionProjectileType.Range,
        projectile = {bullets = {
          {
            bulletType = Game.BulletType.Curve, bulletId = 2, count = 1, frame = 4, distance = 400, duration = 12, top = 250,
            isFree = true, height = 40, radius = 20, splashRadius = 150, destroyDelay = 8,
          },
        }},
        effects = {
          {type = Effect.HpEffect, value = -160, filters = P.enemies()},
          {type = Effect.DestroyColliderEffect, value = 5, squashDuration = 60},
        },
      }},
    },
  },
}
