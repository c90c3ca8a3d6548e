local sparks = {{name = "Prefab/Gfx/Sparks.prefab"}, {name = "Prefab/Gfx/Glow.prefab"}}

return {
  effects = {
    {name = "_Common", prefabs = sparks},
    {name = "Mage", prefabs = sparks},
    {name = "Bullet_Common_Orb", prefabs = sparks},
  },
}
