-- The first script that runs. The client calls its global functions.
local Signals = require "Signals"
require "Config.Tables"
require "Config.Talk"
require "Config.Heads"

function gameInit(stepsPerSecond) Signals.send("init", stepsPerSecond) end

-- Called when the window is minimised or restored.
function gamePause() Signals.send("pause") end

-- Called when the window gains or loses focus.
function gameFocus() Signals.send("focus") end

function gameRelease() Signals.send("release") end

function gameUpdate(delta) Signals.send("update", delta) end

function gameLateUpdate(delta) Signals.send("lateUpdate", delta) end

function gameFixedUpdate(step) Signals.send("fixedUpdate", step) end

-- Forwards notifications from the client to the scripts. Copies the parameters to a new table, because the client reuses the
-- notification object.
QVEngine.EngineSystem.Instance.SendNotification = function(notification)
  -- Some notifications are sent in every logic frame, so this only creates a table if there are listeners.
  if not Signals.is_heard(notification.name) then return end
  local keys = notification.listKeys
  local values = notification.listInts or notification.listFloats or notification.listStrings or notification.listObjects
  local body = {}
  for i = 0, #keys - 1 do body[keys[i]] = values[i] end
  Signals.send(notification.name, body)
end

if QVEngine.EngineSystem.Instance.DevelopMode then require "Develop.Console" end

local function open_first_screen()
  -- This also loads Mods.lua. The config tables exist by now, so the modders' scripts can use them.
  require "Battle"
  local MainMenu = require "UI.MainMenu"
  require "UI.Mods"
  -- Replaces the battle that the scripts may have changed while they were loading, so that the first battle starts like all others.
  Game.GameMain.s_gameMain:AfterAccount()
  if Game.StartOptions.wander > 0 then require("Wander").start(Game.StartOptions.wander) end
  if Game.StartOptions.join == "" then MainMenu.open() else require("Together").open() end
end

local function start()
  Signals.off("update", start)
  local GameInit = Zorva.Engine.Scene.FindAny("GameInit"):Get(Game.GameInit)
  -- For example, if the config tables have an error. The menu would cover the message.
  if GameInit.ShowsFailure then return end
  local is_open, problem = xpcall(open_first_screen, debug.traceback)
  if is_open then return end
  GameInit:ShowFailure(tostring(problem))
  error(problem, 0)
end
Signals.on("update", start)
