-- Plays the battle music and the sounds of the UI, for example Sounds.play "Button". The C# code plays the sound effects of battles.
local Signals = require "Signals"

local Time = Zorva.Engine.Time

local Sounds = {}

local items = {}

local is_paused = false

function Sounds.play(name)
  local item = items[name]
  if not item then
    item = Game.AudioItem()
    item:LoadRes(name)
    item:Init(false, false)
    items[name] = item
  end
  item:Play()
end

-- Pauses the battle music together with the battle.
Signals.on("update", function()
  if is_paused == (Time.Scale == 0) then return end
  is_paused = not is_paused
  local music = Game.GameMain.s_gameScene.gameMusicBG
  if is_paused then music:Pause() else music:Play() end
end)

--- Stops the battle music and plays a final sound.
function Sounds.conclude(name)
  Game.GameMain.s_gameScene.gameMusicBG:Stop()
  Sounds.play(name)
end

--- Plays music in a loop until the end of the battle. Loads it in the background, so that the game doesn't freeze.
function Sounds.accompany(name)
  local music = Game.GameMain.s_gameScene.gameMusicBG
  local request = Zorva.Engine.Resources.LoadAsync("Audio/" .. name)
  local function begin()
    if not request.IsDone then return end
    Signals.off("update", begin)
    if not request.Result or music ~= Game.GameMain.s_gameScene.gameMusicBG or Game.Battle.Current.IsLeft then return end
    music:LoadRes(name)
    music:Init(not is_paused, true)
  end
  Signals.on("update", begin)
end

return Sounds
