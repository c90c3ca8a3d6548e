-- Plays the sounds of the screens: Sounds.play "Button". Those of a battle come by themselves.
local Signals = require "Signals"

local Sounds = {}

local items = {}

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

--- Ends the music of a battle, and tells how that went.
function Sounds.conclude(name)
  Game.GameMain.s_gameScene.gameMusicBG:Stop()
  Sounds.play(name)
end

--- Plays a piece again and again until the battle is left. It begins as soon as it is mixed, which takes longer than a picture.
function Sounds.accompany(name)
  local music = Game.GameMain.s_gameScene.gameMusicBG
  local request = Zorva.Engine.Resources.LoadAsync("Audio/" .. name)
  local function begin()
    if not request.IsDone then return end
    Signals.off("update", begin)
    if not request.Result or music ~= Game.GameMain.s_gameScene.gameMusicBG or Game.Battle.Current.IsLeft then return end
    music:LoadRes(name)
    music:Init(true, true)
  end
  Signals.on("update", begin)
end

return Sounds
