-- Star battle: two teams collect stars and deliver them to their bases.
return {
  match = {
    id = 1, name = "star_3v3", env_name = "Map1", env_cfg_index = 1, mode_type = Game.GameModeType.Star, mode_id = 1,
    team_sizes = {3, 3}, team_player_ids = {1, 2, 3, 4, 5, 6},
    total_frame = 2700, countdown_frame = 45,
    ceremony_frame = 60, ceremony_timing_main = 8, ceremony_timing_enemy = 34,
    life_max = 0, revive_type = Game.RoleReviveType.Born, revive_frame = 75, revive_animation_frame = 15, revive_protect_frame = 45,
    drown_frame = 75, climb_frame = 6, escape_frame = 75, hole_speed = 100,
  },
  star_mode = {
    id = 1, name = "stars", passives = {2001, 2002, 2003, 2004, 2005},
    star_trans_value = 60, star_top_show_value = 10, star_top_rotate_value = 60, star_win_count = 9, die_sp_drop_max_req = 2,
    drop_dis_min = 100, drop_dis_max = 250,
    star_top_model = "TopStar",
  },

  star_drops = {
    id = 1,
    -- How much star power a role loses when it is hit. This depends on the star power that it carries (spMin, spMax) and on the damage in
    -- percent of its maximum HP (dpMin, dpMax).
    spLevels = {
      {spMin = 0, spMax = 100, spDropLevels = {
        {dpMin = 0, dpMax = 10, dropStarPro = 20, dropStarMin = 6, dropStarMax = 6},
        {dpMin = 10, dpMax = 100, dropStarPro = 60, exp_dropStarMin = "div(current_spd,10)", exp_dropStarMax = "div(current_spd,2)"},
      }},
    },
    -- How the lost star power is split into stars: as many of the largest `spValue` as possible, then smaller ones, regardless of the order
    -- here. The role keeps the remainder.
    sLevels = {
      {spMin = 1, spMax = 1000, sDropLevels = {
        {spValue = 5, exp_dropStar = "div(current_spd,5)"},
        {spValue = 25, exp_dropStar = "div(current_spd,25)"},
      }},
    },
  },
}
