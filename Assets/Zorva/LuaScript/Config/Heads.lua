-- The prefabs of the bars and texts above roles and food, and of the sprites in them.
local function sprite(name) return "Prefab/UI/Sprite/" .. name .. ".prefab" end

g_Prefab_RoleUIPath = "Prefab/UI/RoleUI.prefab"
g_Prefab_FoodUIPath = "Prefab/UI/FoodUI.prefab"

g_role_ui_mat = {
  -- HP bars of the player, of teammates and of enemies.
  green_slider = sprite "HpOwn", blue_slider = sprite "HpFriend", red_slider = sprite "HpFoe",

  -- Energy points: yellow if available, orange while regenerating.
  yellow_energy = sprite "Energy", orange_energy = sprite "EnergyGrows",
  yellow_slider = sprite "Energy", orange_slider = sprite "EnergyGrows",

  -- Progress bars and icons for picking something up, drowning, swimming and climbing.
  blue_bar = sprite "BarPick", red_bar = sprite "BarDrown", green_bar = sprite "BarClimb",
  unknow_bar = sprite "IconPick", drown_bar = sprite "IconDrown", swim_bar = sprite "IconSwim", tree_bar = sprite "IconClimb",

  -- Damage numbers.
  damage_ui = "Prefab/UI/DamageUI.prefab",
  damage_bg_1 = sprite "A", damage_bg_2 = sprite "B",
}
