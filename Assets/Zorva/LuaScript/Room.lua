-- Speaks with the room of a fight server, where players wait for each other:
--
--   Room.join {
--     changed = function(data) end,           -- who waits, or how it stands with those who fight: a RoomInitData
--     build = function(data, is_back) end,    -- all are there: a FightInitData; or the battle runs and had this player in it
--     silent = function(what, remedy) end,    -- nobody answers: it tries on
--     failed = function(why) end,             -- nobody is there, no place is free, or another window has taken the own one
--     locked = function() end,                -- only who says another password gets in
--   }
--
-- It stays open during the battle. Room.leave() gives the place away, also that in the battle.
local Signals = require "Signals"

local Engine, GameMain, Prefs = Zorva.Engine, Game.GameMain, Zorva.Engine.Prefs
local protocol = com.quorvanel.zorva.protocol.game
local ProtocolUtil, ServerAnswer, StartOptions = Game.ProtocolUtil, Game.ServerAnswer, Game.StartOptions

local MAIN, JOIN = 1, 1
local PUSHES = { changed = 150, build = 151, differ = 152 }
local STAYS, LEAVES = 0, 1
local PORT = 7710

-- Every so many seconds the player says that he is still there. A line that is broken or not yet made is tried again after so
-- many, and given up when nobody has answered for so many.
local WORD, PAUSE, PATIENCE = 3, 1, 30

-- A leaving player's word has so many seconds to arrive.
local LEAVING = 1

local REFUSALS = {
  [protocol.RoomRefusal.FULL] = "All places are taken there: try again once the next battle has begun.",
  [protocol.RoomRefusal.OTHER_VERSION] = 'The others have another game: all run "git pull", then ./play, and share their scripts.',
  [protocol.RoomRefusal.REPLACED] = "You play on in another window. For two on one machine start ./play --as NAME.",
}

local Room = {}

local net, order, events, version

-- Tells this window from one that the player has opened earlier or later.
local join_time

-- Asks whether the server is there; when the last word to the room before has had its time.
local call, leaving

-- When the player came, when the room last answered, when he last spoke or called, and whether there is no line.
local came, heard, said, is_broken

-- A battle is on, and it went on without this player.
local fights, is_back

local function now() return Engine.Time.SinceStart end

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

function Room.join_time() return join_time end

function Room.player_name()
  return StartOptions.playerName ~= "" and StartOptions.playerName or Prefs.Get("PlayerName", "Guest")
end

local function read(name, packet) return ProtocolUtil.Deserialize(name, packet.ProtoBuf, packet.ProtoLen, 150) end

-- What arrives is carried out in the next "update": a battle can't begin while packets are handed out.
local function note(name, ...) events[#events + 1] = { name, ... } end

local function take_room(packet)
  local data = read("RoomInitData", packet)
  if not data then return end
  heard = now()
  if data.refusal == protocol.RoomRefusal.PASSWORD then return note("locked") end
  if #data.players == 0 then return note("failed", REFUSALS[data.refusal] or "There is no place for you.") end
  is_back = data.players[0].roleIndex > 0
  note("changed", data)
end

--- Takes what the room tells unasked. During a battle that comes over the line of the battle.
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

-- What is wrong while nobody answers, and what mends it.
local function silence()
  local host, still = Room.server(), heard and "any more" or "yet"
  if host == "localhost" or host:find "^127%." then
    return "No relay runs here " .. still, "start ./relay, or ./play --server ADDRESS for a friend's"
  end
  return ("Nobody answers at %s %s"):format(StartOptions.server, still), "./relay --open has to run there"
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
    -- A line that was cut is mostly back at once.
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
  else note("failed", ('Nobody knows a machine "%s": is that spelt right?'):format(StartOptions.server)) end
end

local function keep_line()
  if is_broken and net:IsConnected() then close() end
  -- The battle has a line of its own.
  if is_broken and fights then return end
  if is_broken and now() > (heard or came) + PATIENCE then
    note("failed", ("%s: %s."):format(silence()))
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

--- Tells the others at once what the player has chosen.
function Room.tell_choice()
  if heard and not is_broken then say(STAYS, take_room) end
end

function Room.leave()
  if not order then return end
  order = nil
  if not heard then return close() end
  local function gone() leaving = 0 end
  -- A line that broke during the battle is made anew for this one word.
  if not say(LEAVES, gone) then
    net:ReConnect(true)
    net:SetNetStateType(Game.NetStateType.Connect)
    say(LEAVES, gone)
  end
  leaving = now() + LEAVING
end

return Room
