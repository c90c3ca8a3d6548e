-- The shapes and textures of the aiming indicators on the ground.
local Shape = Game.SkillOpShowType
local folder = "Prefab/Common/SkillOp/"

return {
  shapes = {
    {id = Shape.Fan, name = "fan", circle_type = 1, ms_fast_mode = 150, ms_show_delay = 300, prefab_model1 = folder .. "Fan.prefab"},
    {id = Shape.Circle, name = "circle", circle_type = 1, ms_fast_mode = 150, ms_show_delay = 300, prefab_model1 = folder .. "Circle.prefab", prefab_model2 = folder .. "Ring.prefab"},
    {id = Shape.Line, name = "line", move_z = 1, ms_fast_mode = 150, ms_show_delay = 300, prefab_model1 = folder .. "Line.prefab"},
    {id = Shape.Curve, name = "throw", circle_type = 1, curve_type = 1, ms_fast_mode = 150, ms_show_delay = 300, prefab_model1 = folder .. "Circle.prefab", prefab_model2 = folder .. "Ring.prefab", prefab_material4 = "Art/Material/SkillArc.mat"},
    {id = Shape.Rect, name = "cone", move_z = 1, ms_fast_mode = 150, ms_show_delay = 300, prefab_model1 = folder .. "Cone.prefab"},
  },
  textures = {
    {id = 1, tex_enable_path = "Art/Texture/Skill/Op_Enable.png", tex_disable_path = "Art/Texture/Skill/Op_Disable.png", tex_mask_path = "Art/Texture/Skill/Op_Mask.png"},
  },
}
