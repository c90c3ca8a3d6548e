-- Replaces the game's Launcher.lua in tests of the window, so that they don't depend on the menu, the default keys or a mod. Shows three
-- buttons, and prints what happens.
local Signals = require "Signals"
require "Config.Tables"
require "Config.Heads"
require "Develop.Console"

local Engine, GameLogic = Zorva.Engine, Game.GameLogic
local Event, Key, KeyUse = Game.EventMessageType, Engine.Key, Game.KeyUse

local function sender(signal) return function(...) Signals.send(signal, ...) end end
gameInit, gameUpdate, gameLateUpdate, gameFixedUpdate = sender "init", sender "update", sender "lateUpdate", sender "fixedUpdate"
gamePause, gameFocus, gameRelease = sender "pause", sender "focus", sender "release"

local told = {}

-- Prints each line only once.
local function tell(line)
  if not told[line] then print(line) end
  told[line] = true
end

local screen

local function quit() Engine.EngineLoop.Current:Quit() end

-- Also plays a sound, since buttons may be silent.
local function open_console()
  require("Sounds").play "TestSkill"
  local console, typed = Engine.Scene.FindAny("Console"), ""
  local window = console:Child("Window"):Get(Game.ConsoleGUI)
  console:Get(Game.ConsoleToggler):ToggleConsole()
  Signals.on("update", function()
    if Engine.Gui.IsTyping then tell "console" end
    if window.input ~= typed then print("typed: " .. window.input) end
    typed = window.input
  end)
end

-- Starts a battle against a bot that stands still.
local function fight()
  screen:close()
  require("Play").fight({ match = 1, seed = 1, lineUp = "1p-2s1" })
end

-- WindowRun.cs contains the places of the buttons. They are below the console.
local function open()
  Signals.off("update", open)
  screen = require("UI.Screen").open("Test", {
    { button = "", width = 150, height = 150, x = -500, y = -150, click = quit },
    { button = "", width = 150, height = 150, y = -150, click = open_console },
    { button = "", width = 150, height = 150, x = 500, y = -150, click = fight },
  }, 1000)
  -- By the next update, the buttons have been drawn in a window of this size.
  local drawn
  Signals.on("update", function()
    if drawn then tell(drawn) end
    local size = Engine.Device.ScreenSize
    drawn = ("buttons in %d x %d"):format(size.X, size.Y)
  end)
end
Signals.on("update", open)

Game.BattleKeys.Set(Key.D, KeyUse.Right)
Game.BattleKeys.Set(Key.MouseLeft, KeyUse.Strike1)
Game.BattleKeys.Set(Key.MouseRight, KeyUse.Skill2)
Game.BattleKeys.Set(Key.Space, KeyUse.Skill3)

for skill = 1, 3 do
  Game.GameMain.s_eventManager:AddEventListener(Event["Skill_" .. skill .. "_Use"], function() tell("skill " .. skill) end, false)
end

local start
Signals.on("update", function()
  local player = GameLogic.s_roles.player
  if not player or GameLogic.s_logicFrame == 0 then return end
  tell "battle"
  local x = player.model.coord.x:toFloat()
  start = start or x
  if x > start + 0.5 or x < start - 0.5 then tell "run" end
  if Engine.Time.Scale == 0 then tell "pause" end
end)
