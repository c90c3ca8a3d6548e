-- Speaks with the room of a fight server, where players wait for each other:
--
--   Room.join {
--     skin = 2,
--     changed = function(data) end,           -- who waits: a RoomInitData, whose step is START while others still fight
--     build = function(data, is_back) end,    -- all are there: a FightInitData; or the battle runs and had this player in it
--     failed = function(why) end,             -- nobody is there, or no place is free
--   }
--
-- It stays open during the battle. Room.leave() gives the place away, also that in the battle.
local Signals = require "Signals"

local Engine, GameMain, Prefs = Zorva.Engine, Game.GameMain, Zorva.Engine.Prefs
local protocol = com.quorvanel.zorva.protocol.game
local ProtocolUtil, StartOptions = Game.ProtocolUtil, Game.StartOptions

local MAIN, JOIN = 1, 1
local PUSHES = { changed = 150, build = 151, differ = 152 }
local STAYS, LEAVES = 0, 1
local PORT = 7710

-- A leaving player's word has so many seconds to arrive.
local LEAVING = 1

local Room = {}

local net, order, leaving, events, is_back

function Room.server()
  local host, port = StartOptions.server:match("^(.-):(%d+)$")
  return host or StartOptions.server, tonumber(port) or PORT
end

--- Only this client and the server know it: it is what gives the player his place back.
function Room.player_id()
  if not Prefs.Has("PlayerId") then
    Prefs.Set("PlayerId", StartOptions.NewId())
    Prefs.Save()
  end
  return Prefs.Get("PlayerId", "")
end

function Room.player_name()
  return StartOptions.playerName ~= "" and StartOptions.playerName or Prefs.Get("PlayerName", "Guest")
end

local function read(name, packet) return ProtocolUtil.Deserialize(name, packet.ProtoBuf, packet.ProtoLen, 150) end

local function say(status, answered)
  local player = protocol.TeamPlayerInfo()
  player.playerId, player.playerName = Room.player_id(), Room.player_name()
  player.roleId, player.status = order.skin, status
  return net:InsertSendPacket(MAIN, JOIN, ProtocolUtil.Serialize(player, 1), answered)
end

local function close()
  Signals.off("update", Room.update)
  if net then
    net:Close()
    net:SetNetStateType(Game.NetStateType.Disconnect)
  end
  leaving = nil
end

-- What arrives is carried out in the next "update": a battle can't begin while packets are handed out.
local function note(name, ...) events[#events + 1] = { name, ... } end

local function take_room(packet)
  local data = read("RoomInitData", packet)
  if not data then return end
  is_back = data.step == protocol.MatchStep.START
  if #data.players == 0 then note("failed", "All places are taken there: try again after the battle.") else note("changed", data) end
end

local function take_push(packet)
  if packet.MainID ~= MAIN then return end
  if packet.SubID == PUSHES.changed then take_room(packet)
  elseif packet.SubID == PUSHES.build then note("build", read("FightInitData", packet), is_back)
  elseif packet.SubID == PUSHES.differ then Signals.send("ClientsDiffer", read("FightInconsistentInfo", packet)) end
end

function Room.update()
  if leaving then
    if leaving < Engine.Time.SinceStart then close() end
    return
  end
  local list = events
  events = {}
  for _, event in ipairs(list) do
    local listener = order[event[1]]
    if listener then listener(event[2], event[3]) end
  end
end

function Room.join(description)
  close()
  net, order, events, is_back = GameMain.s_netGame, description, {}, false
  net:SetNetConnectWaitMS(1000)
  net:SetEventLuaCallBack(take_push)
  local host, port = Room.server()
  local joined = net:Connect(1, "Room", host, port, function(_, operation)
    if operation ~= Game.NetOpStateType.Connect then note("lost", "The room is gone.") end
  end, 0)
  net:SetNetStateType(Game.NetStateType.Connect)
  Signals.on("update", Room.update)
  if not joined or not say(STAYS, take_room) then
    note("failed", ("Nobody answers at %s: start ./relay there first."):format(StartOptions.server))
  end
end

function Room.choose_skin(skin)
  order.skin = skin
  say(STAYS, take_room)
end

function Room.leave()
  if not net or leaving then return end
  -- A line that broke during the battle is made anew for this one word.
  if not say(LEAVES, close) or not net:IsConnected() then
    net:ReConnect(true)
    net:SetNetStateType(Game.NetStateType.Connect)
    say(LEAVES, close)
  end
  leaving = Engine.Time.SinceStart + LEAVING
end

return Room
