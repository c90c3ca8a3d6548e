-- A small menu over a battle. Alone everything stands still behind it; with friends the battle runs on.
local Screen = require "UI.Screen"
local Joysticks = require "UI.Joysticks"

local GameLogic, Time = Game.GameLogic, Zorva.Engine.Time

local BattleMenu = {}

local screen

--- "title" and "go_on" are texts, as is "text" below the title if there is one; "leave", and "again" if there is one, are
--- called.
function BattleMenu.open(menu)
  BattleMenu.close()
  -- Hidden joysticks keep their finger: the role would run on.
  Joysticks.release()
  GameLogic.s_ui:EnableJoystick(false)
  if GameLogic.s_standAlone or GameLogic.s_replayEnable then Time.Scale = 0 end
  local entries = { { button = menu.go_on, click = BattleMenu.close } }
  if menu.again then entries[#entries + 1] = { button = "Again", click = menu.again } end
  entries[#entries + 1] = { button = "Leave", colour = "button.quiet", click = function() menu.leave() end }
  local top = menu.text and 70 or 30
  local height = 100 + top + 84 * #entries
  local parts = { image = "Panel", width = 400, height = height, { label = menu.title, size = 44, at = "top", y = -30 } }
  if menu.text then parts[2] = { label = menu.text, size = 24, at = "top", y = -88, width = 380, shrinks = true } end
  for i, entry in ipairs(entries) do
    entry.at, entry.y, entry.width = "top", -top - 84 * i, 300
    parts[#parts + 1] = entry
  end
  screen = Screen.open("BattleMenu", { parts }, 10)
  screen.back = BattleMenu.close
end

function BattleMenu.close()
  if not screen then return end
  screen:close()
  screen = nil
  Time.Scale = 1
  GameLogic.s_ui:EnableJoystick(true)
end

return BattleMenu
