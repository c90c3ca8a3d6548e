-- The prefabs of visual effects to load before a battle. For example, the entry "Blade" contains the prefabs that are used in
-- Prefab/Config/Character/Gfx_Blade.asset.
local function effects(folder, names)
  local prefabs = {}
  for i, name in ipairs(names) do prefabs[i] = {name = "Prefab/Gfx/" .. folder .. "/" .. name .. ".prefab"} end
  return prefabs
end

return {
  effects = {
    {
      name = "_Common",
      prefabs = effects("Character", {
        "EF_CH_Common_Standby_02_0_Common", "EF_CH_Common_Standby_01_0_Common", "EF_CH_Common_Run_0_Common",
        "EF_CH_Common_Hit_01_01_0_Common", "EF_CH_Common_Hit_01_02_0_Common", "EF_CH_Common_Death_01_0_Common",
        "EF_CH_Common_Stun_0_Common", "EF_CH_Star_Absorb_0_Common", "EF_CH_Common_StarBuff_0_Common",
        "EF_CH_Common_Win_0_Common",
      }),
    },
    {name = "Blade", prefabs = effects("Character", {"Blade_Slash", "Blade_Dash", "Blade_Cut", "Blade_Whirl"})},
    {name = "Archer", prefabs = effects("Character", {"Archer_Shot", "Archer_Shot"})},
    {name = "Mage", prefabs = effects("Character", {"Mage_Cast", "Mage_Daze", "Mage_Shield"})},
    {name = "Bullet_Common_Arrow", prefabs = effects("Bullet", {"Arrow_Fly", "Arrow_Trigger", "Arrow_Explode"})},
    {name = "Bullet_Common_Bomb", prefabs = effects("Bullet", {"Bomb_Fly", "Bomb_Explode"})},
    {name = "Bullet_Common_Orb", prefabs = effects("Bullet", {"Orb_Fly", "Orb_Trigger", "Orb_Explode"})},
  },
}
