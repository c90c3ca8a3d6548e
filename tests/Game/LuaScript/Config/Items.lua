local Kind = Game.DynamicItemType

return {
  items = {
    {id = 101, name = "Berry", name_res = "Food_Berry", type = Kind.Food, radius = 20, height = 30},
    {id = 301, name = "Star_1", name_res = "Star", type = Kind.Star, radius = 20, height = 30, star_power = 1},
    {id = 302, name = "Star_5", name_res = "Star", type = Kind.Star, radius = 25, height = 30, star_power = 5},
    {id = 303, name = "Star_25", name_res = "Star", type = Kind.Star, radius = 30, height = 30, star_power = 25},
  },
  holes = {
    {id = 1, name = "Hole", radius = 50, prefab_model = "Prefab/Dynamic/Hole.prefab"},
  },
}
