-- The connection to the lobby of a fight server:
--
--   Room.join {
--     changed = function(data) end,           -- the players or their states have changed. data is a RoomInitData
--     build = function(data, is_back) end,    -- load the battle. data is a FightInitData; is_back is true when rejoining
--     silent = function(what, remedy) end,    -- the server doesn't respond. The client keeps trying
--     failed = function(reason) end,          -- can't join: no server, no free place, or joined from another window
--     locked = function() end,                -- the password is missing or wrong
--   }
--
-- The connection stays open during the battle. Room.leave() gives up the player's place in the lobby and in the battle.
local Signals = require "Signals"

local Engine, GameMain, Prefs = Zorva.Engine, Game.GameMain, Zorva.Engine.Prefs
local protocol = com.quorvanel.zorva.protocol.game
local ProtocolUtil, ServerAnswer, StartOptions = Game.ProtocolUtil, Game.ServerAnswer, Game.StartOptions

local MAIN, JOIN = 1, 1
local PUSHES = { changed = 150, build = 151, differ = 152 }
local STAYS, LEAVES = 0, 1
local PORT = 7710

-- In seconds: interval between keep-alive messages, pause between connection attempts, and time without a response after which
-- the client gives up.
local WORD, PAUSE, PATIENCE = 3, 1, 30

-- Seconds to wait for the response to the message that the player leaves, before closing the connection.
local LEAVING = 1

local REFUSALS = {
  [protocol.RoomRefusal.FULL] = "The server is full. Try again after the next battle has started.",
  [protocol.RoomRefusal.OTHER_VERSION] = 'The other players have a different version of the game. Everybody needs the same mods and has to run "git pull", then ./play.',
  [protocol.RoomRefusal.REPLACED] = "You have joined from another window. A second player needs another name: ./play --as NAME.",
}

local Room = {}

local net, order, events, version

-- Distinguishes this client instance from others that the same player has opened earlier or later.
local join_time

-- call: pending check whether the server is reachable. leaving: when to close the connection to the previous lobby.
local call, leaving

-- Times at which the player joined, the last response arrived, and the last message was sent; and whether the connection is broken.
local came, heard, said, is_broken

-- Whether a battle is running, and whether this player rejoins it.
local fights, is_back

local function now() return Engine.Time.SinceStart end

function Room.server()
  local host, port = StartOptions.server:match("^(.-):(%d+)$")
  return host or StartOptions.server, tonumber(port) or PORT
end

--- Returns the player's secret ID. With it, players get their place back after a disconnect, so it must not be shown to others.
function Room.player_id()
  if not Prefs.Has("PlayerId") then
    Prefs.Set("PlayerId", StartOptions.NewId())
    Prefs.Save()
  end
  return Prefs.Get("PlayerId", "")
end

function Room.join_time() return join_time end

function Room.player_name()
  return StartOptions.playerName ~= "" and StartOptions.playerName or Prefs.Get("PlayerName", "Guest")
end

local function read(name, packet) return ProtocolUtil.Deserialize(name, packet.ProtoBuf, packet.ProtoLen, 150) end

-- Queues an event for the next "update", because a battle can't be started while packets are being processed.
local function note(name, ...) events[#events + 1] = { name, ... } end

local function take_room(packet)
  local data = read("RoomInitData", packet)
  if not data then return end
  heard = now()
  if data.refusal == protocol.RoomRefusal.PASSWORD then return note("locked") end
  if #data.players == 0 then return note("failed", REFUSALS[data.refusal] or "The server has no free place.") end
  is_back = data.players[0].roleIndex > 0
  note("changed", data)
end

--- Processes a message that the server sends on its own. During a battle, these arrive on the battle's connection.
function Room.take(packet)
  if packet.MainID ~= MAIN then return end
  if packet.SubID == PUSHES.changed then take_room(packet)
  elseif packet.SubID == PUSHES.build then
    fights = true
    note("build", read("FightInitData", packet), is_back)
  elseif packet.SubID == PUSHES.differ then Signals.send("ClientsDiffer", read("FightInconsistentInfo", packet)) end
end

local function say(status, answered)
  said = now()
  local player = protocol.TeamPlayerInfo()
  player.playerId, player.playerName = Room.player_id(), Room.player_name()
  player.roleId, player.status, player.version = Prefs.Get("Skin", 1), status, version
  player.password, player.joinTime = StartOptions.password, join_time
  return net:InsertSendPacket(MAIN, JOIN, ProtocolUtil.Serialize(player, 1), answered)
end

-- Returns the problem and its solution if the server doesn't respond.
local function silence()
  local host = Room.server()
  if host == "localhost" or host:find "^127%." then
    return heard and "The relay on this machine has stopped" or "No relay is running on this machine",
      "Start one with ./relay, or join a friend's with ./play --server HOST"
  end
  return ("The server %s %s"):format(StartOptions.server, heard and "has stopped responding" or "doesn't respond"), "Check that ./relay --open is running there"
end

local function fail()
  is_broken = true
  note("silent", silence())
end

local function connect()
  is_broken = false
  local host, port = Room.server()
  local is_open = net:Connect(1, "Room", host, port, function(_, operation)
    if operation == Game.NetOpStateType.Connect then return end
    -- If the connection worked until now, reconnects without telling the player, since that usually succeeds at once.
    if heard and heard >= said then is_broken = true else fail() end
  end, 0)
  net:SetNetStateType(Game.NetStateType.Connect)
  if not is_open or not say(STAYS, take_room) then fail() end
end

local function close()
  net:Close()
  net:SetNetStateType(Game.NetStateType.Disconnect)
end

local function take_call()
  local answer = call.Answer
  if answer == ServerAnswer.Awaited then return end
  call = nil
  if answer == ServerAnswer.Here then connect()
  elseif answer == ServerAnswer.Nobody or heard then fail()
  else note("failed", ('The server "%s" wasn\'t found. Check the spelling of its address.'):format(StartOptions.server)) end
end

local function keep_line()
  if is_broken and net:IsConnected() then close() end
  -- During a battle, its own connection is enough.
  if is_broken and fights then return end
  if is_broken and now() > (heard or came) + PATIENCE then
    note("failed", ("%s. %s."):format(silence()))
  elseif call then
    take_call()
  elseif is_broken and now() > said + PAUSE then
    said, call = now(), Game.ServerCall(Room.server())
  elseif not is_broken and now() > said + WORD then
    say(STAYS, take_room)
  end
end

local function update()
  if leaving then
    if now() < leaving then return end
    leaving = nil
    close()
  end
  if not order then return Signals.off("update", update) end
  keep_line()
  local list = events
  events = {}
  for _, event in ipairs(list) do
    local listener = order and order[event[1]]
    if listener then listener(event[2], event[3]) end
  end
end

function Room.join(description)
  order, events, call, heard, fights, is_back = description, {}, nil, nil, false, false
  came, said, is_broken = now(), -PAUSE, true
  join_time = Game.TimeUtil.GetTimeStampMS_L()
  net, version = GameMain.s_netGame, Game.BattleVersion.Current
  net:SetNetConnectWaitMS(1000)
  net:SetEventLuaCallBack(Room.take)
  Signals.off("update", update)
  Signals.on("update", update)
end

--- Sends the player's choice of role to the others immediately.
function Room.tell_choice()
  if heard and not is_broken then say(STAYS, take_room) end
end

function Room.leave()
  if not order then return end
  order = nil
  if not heard then return close() end
  local function gone() leaving = 0 end
  -- If the connection was lost during the battle, reconnects to send this message.
  if not say(LEAVES, gone) then
    net:ReConnect(true)
    net:SetNetStateType(Game.NetStateType.Connect)
    say(LEAVES, gone)
  end
  leaving = now() + LEAVING
end

return Room
