-- Last one standing: a mode without teams, in which poison closes in from all sides.
return {
  match = {
    id = 2, name = "last_one", env_name = "Map1", env_cfg_index = 2, mode_type = Game.GameModeType.Jedi, mode_id = 1,
    total_frame = 9000, countdown_frame = 45,
    ceremony_frame = 60, ceremony_timing_main = 8, ceremony_timing_enemy = 34,
    life_max = 1, revive_type = Game.RoleReviveType.Random, revive_frame = 75, revive_animation_frame = 15, revive_protect_frame = 45,
    drown_frame = 75, climb_frame = 6, escape_frame = 75, hole_speed = 100,
  },
  last_one_mode = {
    id = 1, name = "zone", passives = {2001, 2002, 2003, 2004, 2005},
    poison_begin_frame = 450, poison_speed = 28, poison_damage = -50, poison_damage_frame = 15,
    poison_root_name = "PoisonRoot", poison_platfond_name = "PoisonTop", poison_wall_name = "PoisonWall",
  },
}
