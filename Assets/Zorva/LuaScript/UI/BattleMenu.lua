-- The menu during a battle. Offline battles pause while it is open.
local Joysticks = require "UI.Joysticks"
local Screen = require "UI.Screen"

local GameLogic, Time = Game.GameLogic, Zorva.Engine.Time

local BattleMenu = {}

local screen

--- Opens the menu. Fields of `menu`:
---   title  the heading
---   text   an optional text below the heading
---   go_on  text of the button that closes the menu
---   again  optional function that starts the next battle
---   leave  function that leaves the battle
--- If the menu opens by itself, it should ignore input for a number of seconds (`delay`), because that may still be meant for the battle.
function BattleMenu.open(menu, delay)
  BattleMenu.close()
  -- Releases the joysticks before hiding them. Hidden joysticks don't notice the end of a touch, so the role would keep running.
  Joysticks.release()
  GameLogic.s_ui:EnableJoystick(false)
  if GameLogic.s_standAlone or GameLogic.s_replayEnable then Time.Scale = 0 end
  local entries = { { button = menu.go_on, name = "go_on", click = BattleMenu.close } }
  if menu.again then entries[#entries + 1] = { button = "Play again", name = "again", click = menu.again } end
  entries[#entries + 1] = { button = "Leave", name = "leave", colour = "button.quiet", click = function() menu.leave() end }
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
  if delay then screen.keys:wait(delay) end
end

function BattleMenu.close()
  if not screen then return end
  screen:close()
  screen = nil
  Time.Scale = 1
  GameLogic.s_ui:EnableJoystick(true)
end

return BattleMenu
