-- The connection to the lobby of a fight server:
--
--   Room.join {
--     changed = function(data) end,           -- called when players or their states change. data is a RoomInitData
--     build = function(data, is_back) end,    -- called to load a battle. data is a FightInitData; is_back is true when rejoining
--     silent = function(what, remedy) end,    -- called when the server doesn't respond. The client keeps trying
--     failed = function(reason) end,          -- called if the player can't join, for example because the server is full
--     locked = function() end,                -- called if the password is missing or wrong
--   }
--
-- The connection stays open during the battle. Room.leave() gives up the player's place in the lobby and in the battle.
local Play = require "Play"
local Signals = require "Signals"

local Engine, GameMain, Prefs = Zorva.Engine, Game.GameMain, Zorva.Engine.Prefs
local protocol = com.quorvanel.zorva.protocol.game
local ProtocolUtil, ServerAnswer, StartOptions = Game.ProtocolUtil, Game.ServerAnswer, Game.StartOptions

local MAIN, Command, JoinStatus = protocol.RoomCommand.ROOM_MAIN, protocol.RoomSubCommand, protocol.JoinStatus
local PORT = 7710

-- Seconds between keep-alive messages.
local WORD = 3

-- Seconds between attempts to connect.
local PAUSE = 1

-- Seconds without a response after which the client gives up.
local PATIENCE = 30

-- When the player leaves, the client waits up to this many seconds for the server's response before it closes the connection.
local LEAVING = 1

local Room = {}

--- What players have to do if their versions of the game differ.
Room.SAME_VERSION = 'Everybody needs the same mods. Run "git pull --rebase --autostash", then ./play.'

local REFUSALS = {
  [protocol.RoomRefusal.FULL] = "The next battle is already full. Try again once it has started.",
  [protocol.RoomRefusal.OTHER_VERSION] = "The other players have a different version of the game. " .. Room.SAME_VERSION,
  [protocol.RoomRefusal.REPLACED] = "You have joined from another window. A second player needs another name: ./play --as NAME.",
}

local net, order, events, version

-- Time at which this client instance joined. If a player joins from several instances, the newest one replaces the others.
local join_time

-- call     the running test of whether the server can be reached, or nil
-- leaving  time at which to close the connection after the player has left, or nil
local call, leaving

-- came       time at which Room.join was called
-- heard      time of the last response, or nil
-- said       time of the last message to the server, or of the last attempt to connect
-- is_broken  true while there is no working connection
local came, heard, said, is_broken

-- fights   whether the player's battle has started
-- is_back  whether the player rejoins a running battle
local fights, is_back

local function now() return Engine.Time.SinceStart end

function Room.server()
  local host, port = StartOptions.server:match("^(.-):(%d+)$")
  return host or StartOptions.server, tonumber(port) or PORT
end

--- Returns the player's secret ID. It lets the player rejoin after a disconnect, so others must not see it.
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

-- Queues an event for `update`. The listener may start or leave a battle, which shouldn't happen while packets are being processed.
local function note(name, ...) events[#events + 1] = { name, ... } end

local function take_room(packet)
  local data = read("RoomInitData", packet)
  if not data then return end
  heard = now()
  if data.refusal == protocol.RoomRefusal.PASSWORD then return note("locked") end
  if #data.players == 0 then return note("failed", REFUSALS[data.refusal] or "The server rejected your request to join. Restart the game and try again.") end
  is_back = data.players[0].roleIndex > 0
  note("changed", data)
end

--- Processes a message that isn't a response to a request. During a battle, such messages arrive on the battle's connection.
function Room.take(packet)
  if packet.MainID ~= MAIN then return end
  if packet.SubID == Command.CHANGED then take_room(packet)
  elseif packet.SubID == Command.FIGHT then
    fights = true
    note("build", read("FightInitData", packet), is_back)
  elseif packet.SubID == Command.DESYNC then Signals.send("ClientsDiffer", read("FightInconsistentInfo", packet)) end
end

local function say(status, answered)
  said = now()
  local player = protocol.TeamPlayerInfo()
  player.playerId, player.playerName = Room.player_id(), Room.player_name()
  player.roleId, player.status, player.version = Play.skin(), status, version
  player.password, player.joinTime = StartOptions.password, join_time
  return net:InsertSendPacket(MAIN, Command.JOIN, ProtocolUtil.Serialize(player, 1), answered)
end

-- Returns two messages for the player: what is wrong with the server, and what to do.
local function silence()
  local host, port = Room.server()
  local command = "./relay --open" .. (port == PORT and "" or " --port " .. port)
  if host == "localhost" or host:find "^127%." then
    return heard and "The relay on this machine has stopped" or "No relay is running on this machine",
      ("Start one with %s, or join a friend's with ./play --server HOST"):format(command)
  end
  return ("The server %s %s"):format(StartOptions.server, heard and "has stopped responding" or "isn't responding"), "Check the address, and that " .. command .. " is running there"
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
    -- Doesn't notify the player if the connection worked until now, because reconnecting usually succeeds at once.
    if heard and heard >= said then is_broken = true else fail() end
  end, 0)
  net:SetNetStateType(Game.NetStateType.Connect)
  if not is_open or not say(JoinStatus.STAYS, take_room) then fail() end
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
  -- Doesn't reconnect during a battle, because the battle has its own connection to the server.
  if is_broken and fights then return end
  if is_broken and now() > (heard or came) + PATIENCE then
    note("failed", ("%s. %s."):format(silence()))
  elseif call then
    take_call()
  elseif is_broken and now() > said + PAUSE then
    said, call = now(), Game.ServerCall(Room.server())
  elseif not is_broken and now() > said + WORD then
    say(JoinStatus.STAYS, take_room)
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

--- Sends the player's choice of role to the server immediately, instead of with the next keep-alive message.
function Room.tell_choice()
  if heard and not is_broken then say(JoinStatus.STAYS, take_room) end
end

function Room.leave()
  if not order then return end
  order = nil
  if not heard then return close() end
  local function gone() leaving = 0 end
  -- If the connection was lost during the battle, reconnects to tell the server that the player has left.
  if not say(JoinStatus.LEAVES, gone) then
    net:ReConnect(true)
    net:SetNetStateType(Game.NetStateType.Connect)
    say(JoinStatus.LEAVES, gone)
  end
  leaving = now() + LEAVING
end

return Room
