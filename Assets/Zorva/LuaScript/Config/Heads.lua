-- What hovers over heads in a battle: the files of the displays, and of the pictures that change in them.
local function sprite(name) return "Prefab/UI/Sprite/" .. name .. ".prefab" end

g_Prefab_RoleUIPath = "Prefab/UI/RoleUI.prefab"
g_Prefab_FoodUIPath = "Prefab/UI/FoodUI.prefab"

g_role_ui_mat = {
  -- hit points: of the player, his friends and his foes
  green_slider = sprite "HpOwn", blue_slider = sprite "HpFriend", red_slider = sprite "HpFoe",

  -- energy: a point that is there, and one that comes back
  yellow_energy = sprite "Energy", orange_energy = sprite "EnergyGrows",
  yellow_slider = sprite "Energy", orange_slider = sprite "EnergyGrows",

  -- what a role is busy with: picking something up, drowning, swimming, climbing
  blue_bar = sprite "BarPick", red_bar = sprite "BarDrown", green_bar = sprite "BarClimb",
  unknow_bar = sprite "IconPick", drown_bar = sprite "IconDrown", swim_bar = sprite "IconSwim", tree_bar = sprite "IconClimb",

  -- numbers
  damage_ui = "Prefab/UI/DamageUI.prefab",
  damage_bg_1 = sprite "A", damage_bg_2 = sprite "B",
}
