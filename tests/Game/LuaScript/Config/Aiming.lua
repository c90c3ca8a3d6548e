-- The shapes shown on the ground while a player aims.
local Shape = Game.SkillOpShowType
local mark = "Prefab/Common/Mark.prefab"

return {
  shapes = {
    {id = Shape.Fan, name = "fan", circle_type = 1, ms_fast_mode = 150, ms_show_delay = 300, prefab_model1 = mark},
    {id = Shape.Circle, name = "circle", circle_type = 1, ms_fast_mode = 150, ms_show_delay = 300, prefab_model1 = mark, prefab_model2 = mark},
    {id = Shape.Line, name = "line", move_z = 1, ms_fast_mode = 150, ms_show_delay = 300, prefab_model1 = mark},
    {id = Shape.Curve, name = "throw", circle_type = 1, curve_type = 1, ms_fast_mode = 150, ms_show_delay = 300, prefab_model1 = mark, prefab_model2 = mark, prefab_material4 = "Art/Material/Solid.mat"},
    {id = Shape.Rect, name = "cone", move_z = 1, ms_fast_mode = 150, ms_show_delay = 300, prefab_model1 = mark},
  },
  textures = {
    {id = 1, tex_enable_path = "Art/Texture/Mark.png", tex_disable_path = "Art/Texture/Mark.png", tex_mask_path = "Art/Texture/Mark.png"},
  },
}
