-- The first script that runs. The client calls the seven functions below from then on.
local Signals = require "Signals"
require "Config.Tables"
require "Config.Talk"
require "Config.Heads"

function gameInit(stepsPerSecond) Signals.send("init", stepsPerSecond) end

-- Called on every change, in either direction.
function gamePause() Signals.send("pause") end

function gameFocus() Signals.send("focus") end

function gameRelease() Signals.send("release") end

function gameUpdate(delta) Signals.send("update", delta) end

function gameLateUpdate(delta) Signals.send("lateUpdate", delta) end

function gameFixedUpdate(step) Signals.send("fixedUpdate", step) end

-- The client uses its notification again for the next one, so listeners get a table of their own.
QVEngine.EngineSystem.Instance.SendNotification = function(notification)
  -- Some come with every frame of a battle.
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
