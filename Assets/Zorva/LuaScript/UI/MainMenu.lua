-- The first screen: beside the title of the first picture it offers what works.
local Arena = require "Arena"
local Battle = require "Battle"
local Screen = require "UI.Screen"

local Engine = Zorva.Engine

local MainMenu = {}

local screen

-- Six bots fight, and one looks on from above the first.
function MainMenu.watch(match, lineUp)
  MainMenu.close()
  local function back()
    Battle.leave()
    Arena.close()
    MainMenu.open()
  end
  Arena.open(match, function()
    Battle.start {
      match = match, seed = os.time(), lineUp = lineUp, ended = back, failed = back,
      ready = function() Arena.follow(Game.GameLogic.s_roles:GetByIndex(0)) end,
    }
  end)
end

local ENTRIES = {
  { text = "Watch a star battle", run = function() MainMenu.watch(1, "1a-2g-3a-1g-2a-3g") end },
  { text = "Watch the last one", run = function() MainMenu.watch(2, "1a-2g-3a-1g-2a-3t") end },
  { text = "Quit", colour = "button.quiet", run = function() Engine.EngineLoop.Current:Quit() end },
}

function MainMenu.open()
  Engine.Scene.FindAny("GameInitPanel").Active = true
  local version = "Version " .. (Game.GameConst.s_versionApp or "unknown")
  local parts = { { label = version, size = 16, alpha = 0.6, at = "bottom left", x = 92, y = 40 } }
  for i, entry in ipairs(ENTRIES) do
    parts[#parts + 1] = { button = entry.text, colour = entry.colour, width = 300, at = "left", x = 88, y = 50 - 84 * i, click = entry.run }
  end
  screen = Screen.open("MainMenu", parts)
end

function MainMenu.close()
  Engine.Scene.FindAny("GameInitPanel").Active = false
  screen:close()
end

return MainMenu
