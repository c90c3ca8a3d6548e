-- The first script that runs. The client then calls the global functions below.
local Signals = require "Signals"
require "Config.Tables"
require "Config.Talk"
require "Config.Heads"

function gameInit(stepsPerSecond) Signals.send("init", stepsPerSecond) end

-- gamePause and gameFocus are called whenever the state changes, in both directions.
function gamePause() Signals.send("pause") end

function gameFocus() Signals.send("focus") end

function gameRelease() Signals.send("release") end

function gameUpdate(delta) Signals.send("update", delta) end

function gameLateUpdate(delta) Signals.send("lateUpdate", delta) end

function gameFixedUpdate(step) Signals.send("fixedUpdate", step) end

-- Copies the parameters to a new table for the listeners, because the client reuses the notification object.
QVEngine.EngineSystem.Instance.SendNotification = function(notification)
  -- Avoids creating a table if nobody listens, since some notifications are sent in every logic frame.
  if not Signals.is_heard(notification.name) then return end
  local keys = notification.listKeys
  local values = notification.listInts or notification.listFloats or notification.listStrings or notification.listObjects
  local body = {}
  for i = 0, #keys - 1 do body[keys[i]] = values[i] end
  Signals.send(notification.name, body)
end

if QVEngine.EngineSystem.Instance.DevelopMode then require "Develop.Console" end

local function start()
  Signals.off("update", start)
  if Game.StartOptions.wander > 0 then require("Wander").start(Game.StartOptions.wander) end
  if Game.StartOptions.join == "" then require("UI.MainMenu").open() else require("Together").open() end
end
Signals.on("update", start)
