-- The first screen. It offers only what works.

local Screen = require('UI.Screen')
local Engine = Zorva.Engine

local MainMenu = {}

local ENTRIES = {
  { text = 'Quit', run = function() Engine.EngineLoop.Current:Quit() end },
}

function MainMenu.open()
  Engine.Scene.Find('GameInitPanel').Active = false
  local parts = {
    { label = 'Zorva', size = 110, at = 'left', x = 90, y = 170 },
    { label = 'Version ' .. Game.GameConst.s_versionApp, size = 18, at = 'bottom right', x = -24, y = 20, alpha = 0.7 },
  }
  for i, entry in ipairs(ENTRIES) do
    parts[#parts + 1] = { button = entry.text, width = 300, at = 'left', x = 96, y = 40 - 90 * i, click = entry.run }
  end
  return Screen.open('MainMenu', parts)
end

return MainMenu
