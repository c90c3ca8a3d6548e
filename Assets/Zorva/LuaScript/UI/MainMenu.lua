-- The first screen: beside the title of the first picture it offers what works.
local Play = require "Play"
local Screen = require "UI.Screen"

local Engine = Zorva.Engine

local MainMenu = {}

local function play(kind)
  MainMenu.close()
  Play.start(kind)
end

local ENTRIES = {
  { text = "Play", run = function() play("stars") end },
  { text = "Last one standing", run = function() play("last_one") end },
  { text = "Play together", run = function()
    MainMenu.close()
    require("Together").open()
  end },
  { text = "Quit", colour = "button.quiet", run = function() Engine.EngineLoop.Current:Quit() end },
}

local screen

--- The reason says why a battle didn't take place.
function MainMenu.open(reason)
  Engine.Scene.FindAny("GameInitPanel").Active = true
  local version = "Version " .. (Game.GameConst.s_versionApp or "unknown")
  local parts = { { label = version, size = 16, alpha = 0.6, align = "left", width = 500, x = -325, y = -325 } }
  if reason then parts[2] = { label = reason, size = 20, colour = "star", align = "left", width = 500, x = -325, y = -298 } end
  for i, entry in ipairs(ENTRIES) do
    parts[#parts + 1] = { button = entry.text, colour = entry.colour, width = 300, x = -429, y = 66 - 78 * i, click = entry.run }
  end
  screen = Screen.open("MainMenu", parts)
end

function MainMenu.close()
  Engine.Scene.FindAny("GameInitPanel").Active = false
  screen:close()
end

return MainMenu
