-- Puts the map of a battle in the place of the picture behind the menu, and looks at who fights there.
local Signals = require "Signals"

local Engine, GameMain = Zorva.Engine, Game.GameMain
local Vector3 = System.Numerics.Vector3

-- Where the camera stands, as seen from whom it follows, and how far it may go, so that it never leaves the map.
local ABOVE, ASIDE = 32, { 19, -19.2 }
local FIELD_OF_VIEW = 16
local LIMITS = { x = { 23, 55 }, z = { -15.2, 16.8 } }

local Arena = {}

local map, followed

local function clamp(value, limits) return math.max(limits[1], math.min(limits[2], value)) end

local function follow()
  if not followed or followed.IsDestroyed then return end
  local at = followed.Transform.LocalPosition
  GameMain.s_goMainCamera.Transform.LocalPosition = Vector3(clamp(at.X + ASIDE[1], LIMITS.x), ABOVE, clamp(at.Z + ASIDE[2], LIMITS.z))
end

--- Loads the map of a match, then calls back.
function Arena.open(match, ready)
  local row = GameMain.s_gameConfig.matchMetas:Get(match)
  local path = ("Prefab/Config/Environment/%s_Scene_%d.prefab"):format(row.env_name, row.env_cfg_index)
  GameMain.s_assetsManager:LoadAssets({ path }, function()
    -- The battle finds its things by their names, and the menu's map has the same.
    local backdrop = Engine.Scene.FindAny("Backdrop")
    if backdrop then backdrop:Destroy() end
    map = Game.GameUtil.InstantiateFromAssetName(path)
    map.Name = row.env_name
    ready()
  end, nil, nil)
end

function Arena.follow(role)
  if not followed then Signals.on("lateUpdate", follow) end
  followed = role.view and role.view.GoHolder
  local camera = GameMain.s_goMainCamera
  camera:Get(Engine.Camera).FieldOfView = FIELD_OF_VIEW
  follow()
  camera.Transform.LocalEuler = Vector3(50, -44.7, 0)
end

--- Brings the menu's picture back.
function Arena.close()
  Signals.off("lateUpdate", follow)
  followed = nil
  if map then map:Destroy() end
  map = nil
  local boot = Engine.Resources.FindScene("Boot")
  boot:Child("Backdrop"):Copy()
  local camera, placed = GameMain.s_goMainCamera.Transform, boot:Child("MainCamera").Transform
  camera.LocalPosition, camera.LocalRotation = placed.LocalPosition, placed.LocalRotation
end

return Arena
