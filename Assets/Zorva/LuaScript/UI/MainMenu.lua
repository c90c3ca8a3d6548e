-- The first screen: beside the title of the first picture it offers what works.
local Arena = require "Arena"
local Battle = require "Battle"
local Joysticks = require "UI.Joysticks"
local Screen = require "UI.Screen"

local Engine = Zorva.Engine

local MainMenu = {}

local screen

-- The buttons of the player's skills.
local function add_buttons()
  local icons, design = {}, Engine.EngineOptions.DesignSize
  local panel = Engine.SceneObject("Skills", Engine.Scene.FindTag("UIRoot"))
  for n, area in ipairs(Joysticks.skills) do
    local x, y, radius = unpack(area)
    local button = Engine.SceneObject("skill" .. n, panel)
    button.Transform.LocalPosition = System.Numerics.Vector3(x - design.X / 2, y - design.Y / 2, 0)
    icons[n] = button:Add(Engine.Picture)
    icons[n].Width, icons[n].Height = 1.5 * radius, 1.5 * radius
  end
  Joysticks.attach(icons)
  return panel
end

-- Seen from above the player, or the first of the bots.
function MainMenu.fight(match, lineUp)
  MainMenu.close()
  local panel
  local function back()
    if panel then panel:Destroy() end
    Battle.leave()
    Arena.close()
    MainMenu.open()
  end
  Arena.open(match, function()
    Battle.start {
      match = match, seed = os.time(), lineUp = lineUp, ended = back, failed = back,
      ready = function()
        local roles = Game.GameLogic.s_roles
        Arena.follow(roles.player or roles:GetByIndex(0))
        if roles.player then panel = add_buttons() end
      end,
    }
  end)
end

local ENTRIES = {
  { text = "Play a star battle", run = function() MainMenu.fight(1, "2p-1g-3a-1g-2a-3g") end },
  { text = "Watch a star battle", run = function() MainMenu.fight(1, "1a-2g-3a-1g-2a-3g") end },
  { text = "Watch the last one", run = function() MainMenu.fight(2, "1a-2g-3a-1g-2a-3t") end },
  { text = "Quit", colour = "button.quiet", run = function() Engine.EngineLoop.Current:Quit() end },
}

function MainMenu.open()
  Engine.Scene.FindAny("GameInitPanel").Active = true
  local version = "Version " .. (Game.GameConst.s_versionApp or "unknown")
  local parts = { { label = version, size = 16, alpha = 0.6, at = "bottom left", x = 92, y = 40 } }
  for i, entry in ipairs(ENTRIES) do
    parts[#parts + 1] = { button = entry.text, colour = entry.colour, width = 300, at = "left", x = 88, y = 85 - 84 * i, click = entry.run }
  end
  screen = Screen.open("MainMenu", parts)
end

function MainMenu.close()
  Engine.Scene.FindAny("GameInitPanel").Active = false
  screen:close()
end

return MainMenu
