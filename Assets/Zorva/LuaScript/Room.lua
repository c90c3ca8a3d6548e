-- Speaks with the room of a fight server, where players wait for each other:
--
--   Room.join {
--     changed = function(data) end,           -- who waits, or how it stands with those who fight: a RoomInitData
--     build = function(data, is_back) end,    -- all are there: a FightInitData; or the battle runs and had this player in it
--     failed = function(why) end,             -- nobody is there, or no place is free
--     locked = function() end,                -- only who says another password gets in
--   }
--
-- It stays open during the battle. Room.leave() gives the place away, also that in the battle.
local Signals = require "Signals"

local Engine, GameMain, Prefs = Zorva.Engine, Game.GameMain, Zorva.Engine.Prefs
local protocol = com.quorvanel.zorva.protocol.game
local ProtocolUtil, ServerNames, StartOptions = Game.ProtocolUtil, Game.ServerNames, Game.StartOptions

local MAIN, JOIN = 1, 1
local PUSHES = { changed = 150, build = 151, differ = 152 }
local STAYS, LEAVES = 0, 1
local PORT = 7710

-- Every so many seconds the player says that he is still there, and a broken line is made anew. When nobody has answered for
-- so many, the room is gone.
local WORD, PATIENCE = 3, 12

-- A leaving player's word has so many seconds to arrive.
local LEAVING = 1

local REFUSALS = {
  [protocol.RoomRefusal.FULL] = "All places are taken there: try again after the battle.",
  [protocol.RoomRefusal.OTHER_VERSION] = 'Your game differs from the others\': all share their own scripts, run "git pull", then ./play.',
}

local Room = {}

local net, order, events, version

-- The server's address isn't known yet; when the last word to the room before has had its time.
local is_asking, leaving

-- When the room last answered, when the player last spoke, and whether the line is broken.
local heard, said, is_broken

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

function Room.player_name()
  return StartOptions.playerName ~= "" and StartOptions.playerName or Prefs.Get("PlayerName", "Guest")
end

local function read(name, packet) return ProtocolUtil.Deserialize(name, packet.ProtoBuf, packet.ProtoLen, 150) end

-- What arrives is carried out in the next "update": a battle can't begin while packets are handed out.
local function note(name, ...) events[#events + 1] = { name, ... } end

local function take_answer(packet)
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
  if packet.SubID == PUSHES.changed then note("changed", read("RoomInitData", packet))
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
  player.password = StartOptions.password
  return net:InsertSendPacket(MAIN, JOIN, ProtocolUtil.Serialize(player, 1), answered)
end

local function connect()
  said, is_broken = now(), false
  local host, port = Room.server()
  local is_open = ServerNames.Knows(host) and net:Connect(1, "Room", host, port, function(_, operation)
    if operation ~= Game.NetOpStateType.Connect then is_broken = true end
  end, 0)
  net:SetNetStateType(Game.NetStateType.Connect)
  is_broken = not is_open or not say(STAYS, take_answer)
end

local function close()
  net:Close()
  net:SetNetStateType(Game.NetStateType.Disconnect)
end

local function keep_line()
  if is_broken and net:IsConnected() then close() end
  -- The battle has a line of its own.
  if is_broken and fights then return end
  if is_broken and not heard then
    note("failed", ("Nobody answers at %s: start ./relay there first."):format(StartOptions.server))
  elseif is_broken and now() > heard + PATIENCE then
    note("failed", "The room is gone.")
  elseif now() > said + WORD then
    if is_broken then connect() else say(STAYS, take_answer) end
  end
end

local function update()
  if leaving then
    if now() < leaving then return end
    leaving = nil
    close()
  end
  if not order then return Signals.off("update", update) end
  if not is_asking then keep_line()
  elseif not ServerNames.IsLookingUp((Room.server())) then
    is_asking = false
    connect()
  end
  local list = events
  events = {}
  for _, event in ipairs(list) do
    local listener = order and order[event[1]]
    if listener then listener(event[2], event[3]) end
  end
end

function Room.join(description)
  order, events, heard, fights, is_back = description, {}, nil, false, false
  net, version = GameMain.s_netGame, Game.BattleVersion.Current
  net:SetNetConnectWaitMS(1000)
  net:SetEventLuaCallBack(Room.take)
  is_asking = true
  ServerNames.LookUp((Room.server()))
  Signals.off("update", update)
  Signals.on("update", update)
end

--- Tells the others at once what the player has chosen.
function Room.tell_choice()
  if heard and not is_broken then say(STAYS, take_answer) end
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
