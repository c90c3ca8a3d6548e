-- Creates the joysticks for movement and skills. A joystick is an area of the screen that reacts to touches. Keys and the mouse control
-- the same joysticks.
--
--   Joysticks.attach(icons, buttons) -- call in the `ready` callback of Battle.start, with the widgets for the skill icons, and with the
--                                       buttons that the touch areas follow
--   Joysticks.release()              -- call before a screen covers the battle, otherwise the role keeps running
local Engine = Zorva.Engine
local Vector2 = System.Numerics.Vector2
local GameMain, GameLogic = Game.GameMain, Game.GameLogic

-- The skill joysticks: x and y of the centre, and radius. In pixels of the UI layout, from its lower left corner.
local SKILLS = { { 1220, 115, 66 }, { 1070, 85, 52 }, { 1095, 210, 52 } }

-- The touch area of the movement joystick: x, y, width and height.
local MOVE = { 0, 0, 560, 420 }

-- Number of events that each skill has in Game.EventMessageType, and the index of the one that triggers the skill.
local EVENTS, USE = 7, 5

local Joysticks = { skills = SKILLS }

local function window(x, y)
  local space, design = Engine.DesignSpace, Engine.EngineOptions.DesignSize
  local beyond = x > design.X / 2 and space.Size.X - design.X or 0
  return Vector2(x + beyond, y) * space.Scale
end

local function make(object, kind, name, x, y, width, height)
  local old = object:Get(kind)
  if old then old:Destroy() end
  -- The object stays from battle to battle. It is inactive if the last one ended while the menu was open.
  object.Active = true
  local joystick = object:Add(kind)
  local corner, scale = window(x, y), Engine.DesignSpace.Scale
  joystick.joystickName = name
  joystick.joystickAreaRect = Engine.Rect(corner.X, corner.Y, width * scale, height * scale)
  return joystick
end

function Joysticks.attach(icons, buttons)
  local ui, scale = GameLogic.s_ui, Engine.DesignSpace.Scale
  ui.uiJoystick_Move = make(GameMain.s_goUIJoystick_Move, Game.UIJoystick_Move, "move", unpack(MOVE))
  ui.uiJoystick_Move.joystickRadius = 100 * scale
  for n, area in ipairs(SKILLS) do
    local x, y, radius = unpack(area)
    local joystick = make(GameMain["s_goUIJoystick_Skill" .. n], Game.UIJoystick_Skill, "skill" .. n, x - radius, y - radius, 2 * radius, 2 * radius)
    joystick.joystickAreaType = Game.JoystickAreaType.Circle
    joystick.joystickRadius, joystick.skill_Radius = radius * scale, 100 * scale
    local first = EVENTS * (n - 1)
    joystick.skill_EventID_KeyDown, joystick.skill_EventID_KeyProgress, joystick.skill_EventID_KeyUp = first, first + 1, first + 2
    joystick.skill_EventID = first + USE
    joystick.skill_texture, joystick.joystickButton = icons[n], buttons and buttons[n]
    ui["uiJoystick_Skill" .. n] = joystick
  end
  ui:AttachUIJoysticks()
end

function Joysticks.release()
  local ui = GameLogic.s_ui
  for _, joystick in ipairs { ui.uiJoystick_Move, ui.uiJoystick_Skill1, ui.uiJoystick_Skill2, ui.uiJoystick_Skill3 } do joystick:Reset() end
end

return Joysticks
