-- Plays the sounds of the screens: Sounds.play "Button". Those of a battle come by themselves.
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

--- Plays a piece again and again until the battle is left.
function Sounds.accompany(name)
  local music = Game.GameMain.s_gameScene.gameMusicBG
  music:LoadRes(name)
  music:Init(true, true)
end

return Sounds
