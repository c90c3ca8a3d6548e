-- Manages the 3D scene: the menu's backdrop, the map and the camera of a battle, and the stage where the roles line up for the results.
local Signals = require "Signals"
local Sounds = require "Sounds"

local Engine, GameMain = Zorva.Engine, Game.GameMain
local Vector3 = System.Numerics.Vector3

-- Parameters of the battle camera. `aside` is the camera's horizontal offset from the role.
local CAMERA = { height = 32, zoomedOut = 36, speed = 6, aside = Vector3(19, 0, -19.2), fieldOfView = 16 }

-- The camera only follows the role up to this distance from the map's border. Closer to the border, it only turns toward the role.
local BORDER = 4

-- Position of the stage for the results, outside the map.
local STAGE = Vector3(0, 0, -100)

-- The shader of the bloom effect. The effect is off until a script calls EnablePostEffect_Bloom(true) on the camera's
-- PostEffectController.
local GLOW = { shader = "Prefab/Shader/PostBloom.shader", bundle = "prefab/shader.bundle" }

local Arena = {}

local map, stage, background, mask

-- Identifies the latest call of Arena.open. If an earlier call is still loading its map, that map is ignored.
local asked

local function turn_light(degrees)
  local light = Engine.Resources.FindScene("Boot"):Child("MainLight").Transform.LocalEuler
  GameMain.s_goMainLight.Transform.LocalEuler = Vector3(light.X, light.Y + degrees, light.Z)
end

local function clear()
  if map then map:Destroy() end
  if stage then stage:Destroy() end
  map, stage = nil, nil
end

local function release_camera()
  local controller = GameMain.s_goMainCamera:Get(Game.CameraController)
  if controller then controller:Destroy() end
  local flight = GameMain.s_goMainCamera:Get(Engine.Animator)
  if flight then flight:Destroy() end
  if background then background:Destroy() end
  if mask then mask:Destroy() end
  background, mask = nil, nil
  local camera = GameMain.s_goMainCamera:Get(Engine.Camera)
  camera.Enabled = true
  return camera
end

--- Loads the map of a match, then calls `ready`. If the map can't be loaded, calls `failed`.
function Arena.open(match, ready, failed)
  local row = GameMain.s_gameConfig.matchMetas:Get(match)
  if not row then return failed(("there is no match %s."):format(match)) end
  local path = ("Prefab/Config/Environment/%s_Scene_%d.prefab"):format(row.env_name, row.env_cfg_index)
  -- Keeps the shader's bundle in memory, because the PostEffectController only loads the shader later.
  -- `false` means that the bundle's dependencies aren't kept.
  QVEngine.EngineSystem.Instance.ResourceManager:SetBundlePersist(GLOW.bundle, false)
  local this = {}
  asked = this
  GameMain.s_assetsManager:LoadAssets({ path, GLOW.shader }, function()
    if asked ~= this then return end
    -- Removes the old map first: the battle finds scene objects by name, and all maps use the same names.
    clear()
    -- Re-enables the camera, and removes the frozen frame of the previous battle.
    release_camera()
    local backdrop = Engine.Scene.FindAny("Backdrop")
    if backdrop then backdrop:Destroy() end
    map = Game.GameUtil.InstantiateFromAssetName(path)
    if not map then return failed() end
    map.Name = row.env_name
    stage = Game.GameUtil.InstantiateFromResourcesPath("Prefab/Environment/Stage.prefab"):Copy()
    stage.Name = "Position"
    -- Otherwise, the opening of an online battle on a large map would also show the stage.
    stage:Child("Scenery").Active = false
    ready()
  end, nil, nil)
end

-- Prepares the opening ceremony of online battles: a camera flight over the map, followed by a fade to black.
local function prepare_opening(camera)
  -- The CameraController calculates the flight. To show another one, set a `Controller` with the states "Camera01" and "Camera02" (team 1).
  camera:GetOrAdd(Engine.Animator)
  mask = Engine.SceneObject("Mask", GameMain.s_goUIRoot)
  mask:Add(Engine.Panel).Depth = 100
  local dark = mask:Add(Engine.Picture)
  dark.MainTexture, dark.Width, dark.Height = Game.GameUtil.InstantiateFromResourcesPath("Art/Texture/Black.png"), 4000, 4000
  mask.Active = false
  Game.UIManager.tex_mask = dark
end

Signals.on("C2L_StartCeremony", function() GameMain.s_gameMain:StartCeremony() end)
Signals.on("C2L_EndingCeremony", function() GameMain.s_gameMain:EndingCeremony() end)

-- A client that finishes loading after the start of the battle misses "C2L_StartCeremony". Its camera still waits for the end of the
-- ceremony, so this completes the ceremony immediately.
Signals.on("ReconnectFinish", function()
  local camera = GameMain.s_cameraController
  if not camera or not camera.ceremony or not GameMain.s_gameLogic.c_reconnect then return end
  Game.GameLogic.s_roles:ProcessCeremony(true)
  Game.GameLogic.s_roles:ProcessCeremony(false)
  GameMain.s_gameMain:EndingCeremony()
end)

--- Points the camera at the player's role. Call this when the battle has been loaded.
function Arena.look()
  Sounds.accompany "Battle"
  -- A panel that will display the last rendered frame of the battle behind the results.
  background = Engine.SceneObject("BackgroundPart", GameMain.s_goUIRoot)
  background:Add(Engine.Panel).Depth = -100

  local object = GameMain.s_goMainCamera
  GameMain.s_cameraMain = object:Get(Engine.Camera)
  GameMain.s_lightMain = GameMain.s_goMainLight:Get(Engine.Light)
  GameMain.s_post = true
  if GameMain.s_gameLogic.HasCeremony then prepare_opening(object) end
  local inverted = Game.CameraController.s_needCameraOffsetInvert
  turn_light(inverted and 180 or 0)
  -- Team 1 sees the map from the opposite side.
  local x, z = CAMERA.aside.X * (inverted and -1 or 1), CAMERA.aside.Z * (inverted and -1 or 1)
  local map_x, map_z = Game.TerrainParam.s_gridFloatLenX, Game.TerrainParam.s_gridFloatLenZ
  object:GetOrAdd(Game.CameraController):Init(
    CAMERA.height, CAMERA.zoomedOut, true, BORDER + x, map_x - BORDER + x, BORDER + z, map_z - BORDER + z, CAMERA.speed, CAMERA.aside, CAMERA.fieldOfView)
end

--- Freezes the last rendered frame of the battle, as the background of the results. Called in the "update" after the end of a battle.
--- Does nothing if StarMode has already frozen the frame, as it does when a star battle is decided.
function Arena.hold()
  Signals.off("update", Arena.hold)
  local controller = GameMain.s_cameraController
  if controller and controller.camera.Enabled then controller:CaptureTexture() end
end

--- Moves the camera to the stage on which the roles line up for the results.
function Arena.stage(place, look_at, field_of_view)
  stage:Child("Scenery").Active = true
  local camera = release_camera()
  turn_light(150)
  camera.FieldOfView = field_of_view
  camera.Transform.LocalPosition = STAGE + place
  camera.Transform:LookAt(STAGE + look_at, Vector3(0, 1, 0))
end

--- Removes the map and restores the menu's backdrop.
function Arena.close()
  asked = nil
  local camera = release_camera()
  turn_light(0)
  clear()
  local boot = Engine.Resources.FindScene("Boot")
  if not Engine.Scene.FindAny("Backdrop") then boot:Child("Backdrop"):Copy() end
  local placed = boot:Child("MainCamera")
  camera.FieldOfView = placed:Get(Engine.Camera).FieldOfView
  camera.Transform.LocalPosition, camera.Transform.LocalRotation = placed.Transform.LocalPosition, placed.Transform.LocalRotation
end

return Arena
