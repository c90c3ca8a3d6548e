-- The place of a battle: its map stands where the menu's picture was, and a camera goes with the player's role.
local Signals = require "Signals"
local Sounds = require "Sounds"

local Engine, GameMain = Zorva.Engine, Game.GameMain
local Vector3 = System.Numerics.Vector3

-- How the camera stands to the role.
local CAMERA = { height = 32, zoomedOut = 36, speed = 6, aside = Vector3(19, 0, -19.2), fieldOfView = 16 }

-- So far from the border of the map it stops following: every corner comes into the picture, and nothing that lies too far
-- beyond.
local BORDER = 4

-- The results look at the roles from the front, where they stand beyond the map.
local STAGE = Vector3(0, 0, -100)

-- Nothing switches it on by itself: that is EnablePostEffect_Bloom(true) of the camera's PostEffectController.
local GLOW = { shader = "Prefab/Shader/PostBloom.shader", bundle = "prefab/shader.bundle" }

local Arena = {}

local map, stage, background, mask

-- The last call that asked for a map, until somebody leaves.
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

--- Loads the map of a match, then calls back.
function Arena.open(match, ready, failed)
  local row = GameMain.s_gameConfig.matchMetas:Get(match)
  if not row then return failed(("there is no match %s."):format(match)) end
  local path = ("Prefab/Config/Environment/%s_Scene_%d.prefab"):format(row.env_name, row.env_cfg_index)
  -- The camera looks for the shader later.
  QVEngine.EngineSystem.Instance.ResourceManager:SetBundlePersist(GLOW.bundle, false)
  local this = {}
  asked = this
  GameMain.s_assetsManager:LoadAssets({ path, GLOW.shader }, function()
    if asked ~= this then return end
    -- The battle finds its things by their names, and other maps have the same.
    clear()
    -- It may still hold the last picture of another battle.
    release_camera()
    local backdrop = Engine.Scene.FindAny("Backdrop")
    if backdrop then backdrop:Destroy() end
    map = Game.GameUtil.InstantiateFromAssetName(path)
    if not map then return failed() end
    map.Name = row.env_name
    stage = Game.GameUtil.InstantiateFromResourcesPath("Prefab/Environment/Stage.prefab"):Copy()
    stage.Name = "Position"
    ready()
  end, nil, nil)
end

-- Battles on a server open with a flight over the map, which ends in the dark.
local function prepare_opening(camera)
  local load = Game.GameUtil.InstantiateFromResourcesPath
  camera:GetOrAdd(Engine.Animator).Controller = load("Art/Animation/Camera.controller")
  mask = Engine.SceneObject("Mask", GameMain.s_goUIRoot)
  mask:Add(Engine.Panel).Depth = 100
  local dark = mask:Add(Engine.Picture)
  dark.MainTexture, dark.Width, dark.Height = load("Art/Texture/Black.png"), 4000, 4000
  mask.Active = false
  Game.UIManager.tex_mask = dark
end

Signals.on("C2L_StartCeremony", function() GameMain.s_gameMain:StartCeremony() end)
Signals.on("C2L_EndingCeremony", function() GameMain.s_gameMain:EndingCeremony() end)

-- To whoever was away when it should begin nobody tells of it, but everything waits for its end.
Signals.on("ReconnectFinish", function()
  local camera = GameMain.s_cameraController
  if not camera or not camera.ceremony or not GameMain.s_gameLogic.c_reconnect then return end
  Game.GameLogic.s_roles:ProcessCeremony(true)
  Game.GameLogic.s_roles:ProcessCeremony(false)
  GameMain.s_gameMain:EndingCeremony()
end)

--- Looks at the player's role, once the battle stands.
function Arena.look()
  Sounds.accompany "Battle"
  -- What holds the battle's last picture under the results.
  background = Engine.SceneObject("BackgroundPart", GameMain.s_goUIRoot)
  background:Add(Engine.Panel).Depth = -100

  local object = GameMain.s_goMainCamera
  GameMain.s_cameraMain = object:Get(Engine.Camera)
  GameMain.s_lightMain = GameMain.s_goMainLight:Get(Engine.Light)
  GameMain.s_post = true
  if GameMain.s_gameLogic.HasCeremony then prepare_opening(object) end
  local inverted = Game.CameraController.s_needCameraOffsetInvert
  turn_light(inverted and 180 or 0)
  -- Team 1 looks from the other side.
  local x, z = CAMERA.aside.X * (inverted and -1 or 1), CAMERA.aside.Z * (inverted and -1 or 1)
  local map_x, map_z = Game.TerrainParam.s_gridFloatLenX, Game.TerrainParam.s_gridFloatLenZ
  object:GetOrAdd(Game.CameraController):Init(
    CAMERA.height, CAMERA.zoomedOut, true, BORDER + x, map_x - BORDER + x, BORDER + z, map_z - BORDER + z, CAMERA.speed, CAMERA.aside, CAMERA.fieldOfView)
end

--- In the next "update" this holds the battle's last picture. Only one whose time is up does so by itself.
function Arena.hold()
  Signals.off("update", Arena.hold)
  local controller = GameMain.s_cameraController
  if controller and controller.camera.Enabled then controller:CaptureTexture() end
end

--- Leaves the last picture of the battle for the place where its roles line up.
function Arena.stage(place, look_at, field_of_view)
  local camera = release_camera()
  turn_light(150)
  camera.FieldOfView = field_of_view
  camera.Transform.LocalPosition = STAGE + place
  camera.Transform:LookAt(STAGE + look_at, Vector3(0, 1, 0))
end

--- Brings the menu's picture back.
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
