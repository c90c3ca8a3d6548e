local Battle = require "Battle"
local Play = require "Play"
local Screen = require "UI.Screen"

local Engine = Zorva.Engine

local MainMenu = {}

local screen

-- Original positions and rotations of the roles in the backdrop, in the order of their skins.
local places

local function skin_text() return "Role: " .. Play.skin_name() end

-- Returns the roles in the backdrop, in the order of the given skins. Each role's object is named after its skin.
local function figures(skins)
  local found, backdrop = {}, Engine.Scene.FindAny("Backdrop")
  for _, skin in ipairs(skins) do
    local figure = backdrop:Child(Game.GameMain.s_gameConfig.skinMetas:Get(skin).name)
    if figure then found[#found + 1] = figure.Transform end
  end
  return found
end

-- Moves the chosen role to the first position in the backdrop.
local function line_up()
  if not places then
    places = {}
    for i, at in ipairs(figures(Battle.skins())) do places[i] = { at.LocalPosition, at.LocalRotation } end
  end
  for i, at in ipairs(figures(Play.skins())) do at.LocalPosition, at.LocalRotation = unpack(places[i]) end
end

local function next_skin()
  Play.next_skin()
  screen.skin.Owner:Child("text"):Get(Engine.Label).Text = skin_text()
  line_up()
end

-- Upper edge and height of the area for the menu entries, and maximum distance between two entries.
local TOP, HEIGHT, MOST_STEP = 42, 360, 72

local ENTRIES = {
  { text = "Play", run = function() Play.start "stars" end },
  { text = "Last one standing", run = function() Play.start "last_one" end },
  { text = "Play together", run = function() require("Together").open() end },
  { name = "skin", colour = "button.quiet", run = next_skin },
  { name = "quit", text = "Quit", colour = "button.quiet", run = function() Engine.EngineLoop.Current:Quit() end },
}
MainMenu.ENTRIES = ENTRIES

local function report(entry)
  local warning = 'The menu\'s "%s" does nothing: add run = function() ... end to its line in UI/MainMenu.lua or UI/Mods.lua'
  Game.GameUtil.LogWarning(warning:format(entry.text or entry.name), "[lua]:", true)
  entry.run = function() end
end

--- Opens the menu. `reason` is an optional message, such as why a battle couldn't start.
function MainMenu.open(reason)
  Engine.Scene.FindAny("GameInitPanel").Active = true
  local version = ("Version %s · F11: full screen"):format(Game.GameConst.s_versionApp or "unknown")
  local parts = { { label = version, size = 16, alpha = 0.6, align = "left", width = 500, x = -325, y = -325 } }
  if reason then
    -- Uses two lines, so that long messages are readable in a small window.
    local text, breaks = reason:gsub("%. ", ".\n", 1)
    parts[2] = { image = "Plain", at = "top", width = 4000, height = 60 + 40 * breaks, colour = "night", alpha = 0.75 }
    parts[3] = { label = text, name = "reason", at = "top", y = -10, size = 32, width = 1300, shrinks = true, colour = "star", outlined = true }
  end
  local step = math.min(MOST_STEP, HEIGHT / #ENTRIES)
  for i, entry in ipairs(ENTRIES) do
    if not entry.run then report(entry) end
    parts[#parts + 1] = {
      button = entry.text or skin_text(), name = entry.name, colour = entry.colour, click = entry.run,
      width = 300, height = math.min(64, step - 2), x = -429, y = TOP - step * (i - 0.5),
    }
  end
  screen = Screen.open("MainMenu", parts)
  line_up()
end

function MainMenu.close()
  Engine.Scene.FindAny("GameInitPanel").Active = false
  if screen then screen:close() end
  screen = nil
end

return MainMenu
