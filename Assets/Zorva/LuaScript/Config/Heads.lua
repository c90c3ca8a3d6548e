-- Files of the displays above roles, and of the images used in them.
local function sprite(name) return "Prefab/UI/Sprite/" .. name .. ".prefab" end

g_Prefab_RoleUIPath = "Prefab/UI/RoleUI.prefab"
g_Prefab_FoodUIPath = "Prefab/UI/FoodUI.prefab"

g_role_ui_mat = {
  -- HP bars of the player, teammates and enemies
  green_slider = sprite "HpOwn", blue_slider = sprite "HpFriend", red_slider = sprite "HpFoe",

  -- energy points: available, and regenerating
  yellow_energy = sprite "Energy", orange_energy = sprite "EnergyGrows",
  yellow_slider = sprite "Energy", orange_slider = sprite "EnergyGrows",

  -- progress of an action: picking something up, drowning, swimming, climbing
  blue_bar = sprite "BarPick", red_bar = sprite "BarDrown", green_bar = sprite "BarClimb",
  unknow_bar = sprite "IconPick", drown_bar = sprite "IconDrown", swim_bar = sprite "IconSwim", tree_bar = sprite "IconClimb",

  -- damage numbers
  damage_ui = "Prefab/UI/DamageUI.prefab",
  damage_bg_1 = sprite "A", damage_bg_2 = sprite "B",
}
