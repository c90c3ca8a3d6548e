-- Connects a battle to the fight server. After a disconnect, reconnects automatically and simulates the missed logic frames:
--
--   local endpoint, protocol = FightLine.open {
--     isBack = false,                 -- true if the player rejoins a running battle
--     kind = "udp",                   -- optional: only use this protocol
--     missed = function() end,        -- called if the battle ended while the client was disconnected
--     failed = function(reason) end,  -- called if the connection can't be restored
--   }
--   FightLine.begin()                 -- call this once the battle is loaded
--   FightLine.close()
--
-- Prefers UDP, which recovers fastest from packet loss, and switches to TCP if UDP doesn't get through.
local Signals = require "Signals"
local Lost = require "UI.Lost"
local News = require "UI.News"
local Room = require "Room"

local Engine, GameMain, GameLogic = Zorva.Engine, Game.GameMain, Game.GameLogic
local protocol = com.quorvanel.zorva.protocol.game
local ProtocolUtil = Game.ProtocolUtil
local Event, NetStateType = Game.EventMessageType, Game.NetStateType

local MAIN, Command = protocol.LockstepCommand.LOCKSTEP_MAIN, protocol.LockstepSubCommand

-- Seconds without a logic frame after which the player is told that the connection is interrupted.
local STALL = 1

-- The connection is regarded as lost after this many seconds without a logic frame or a response.
local SILENCE = 3

-- Times of the first attempts to reconnect, in seconds after the connection was lost.
local TRIES = { 0, 1, 2, 4 }

-- Seconds between further attempts.
local LATER = 4

local OTHER = { udp = "tcp", tcp = "udp" }

local FightLine = {}

--- Seconds without a connection after which the client gives up.
FightLine.PATIENCE = 30

-- UDP needs the KCP library, which isn't available on every machine.
local has_udp = QVEngine.Kcp.IsInstalled
local is_told = has_udp

-- The protocol of the last connection on which the server has responded.
local proven = has_udp and "udp" or "tcp"

-- ID of the KCP session. All datagrams of the session start with it. The ID is random and secret, so that nobody else can send datagrams
-- for this player by forging the source address.
local conversation

local net, kind, order
local is_built, has_begun, is_broken, is_stalled, has_missed, failure

-- Whether the player has been told that other players are still loading.
local knows_why

-- frame     the last logic frame that was simulated
-- heard     when the last logic frame was received or, before the battle starts, the last response from the server
-- answered  time of the last response on the current connection, or nil
-- asked     time of the last request to the server, or nil once it is answered
local frame, heard, answered, asked

-- lost      time at which the connection was lost, or nil
-- tries     number of attempts to reconnect since then
-- tried     time of the last attempt
local lost, tries, tried

-- begun    time at which the client started to catch up on missed logic frames, or nil
-- first    logic frame at that time
-- longest  duration of the longest rendered frame since then, or nil
local begun, first, longest

local function now() return Engine.Time.SinceStart end

-- This may be called while `connect` is still running, so it only stores the result. `update` handles it later.
local function take_result(_, operation, result)
  if operation ~= Game.NetOpStateType.Connect or result == Game.NetRuntimeStateType.KcpCreateError then is_broken = true end
  if order.kind and result == Game.NetRuntimeStateType.KcpCreateError then failure = "Battles over UDP need KCP: install npm and gcc, then start ./play again." end
end

local function ask(sub, request, take)
  asked = now()
  net:InsertSendPacket(MAIN, sub, ProtocolUtil.Serialize(request, 1), function(packet)
    asked, answered, proven = nil, now(), kind
    if not has_begun and not lost then heard = now() end
    take(packet)
  end)
end

local function say_who()
  local request = protocol.LockstepNetConnectRequest()
  request.playerId, request.conv, request.joinTime = Room.player_id(), conversation, Room.join_time()
  ask(Command.LOCKSTEP_SUB_NET_CONNECT_REQUEST, request, function(packet)
    local answer = ProtocolUtil.Deserialize("LockstepNetConnectResponse", packet.ProtoBuf, packet.ProtoLen, 150)
    begun = begun and now()
    has_missed = answer ~= nil and not answer.succ
  end)
end

local function catch_up()
  GameLogic.s_reconnect = true
  begun, first, longest = now(), GameLogic.s_logicFrame, nil
  asked = begun
  if not lost then Lost.show(0) end
  GameMain.s_gameLogic:StartReconnect(false)
end

local function say_ready()
  ask(Command.LOCKSTEP_SUB_INITED_FIGHT_REQUEST, protocol.LockstepInitedFightRequest(), function(packet)
    local answer = ProtocolUtil.Deserialize("LockstepInitedFightResponse", packet.ProtoBuf, packet.ProtoLen, 150)
    if answer and answer.start and not has_begun then catch_up() end
  end)
end

local function connect()
  net = kind == "udp" and GameMain.s_netFight_Udp or GameMain.s_netFight_Tcp
  -- Connecting blocks the game. So this only tries once, with a short timeout, and `update` tries again later.
  net:SetNetConnectWaitMS(1000)
  net:SetNetReConnectTimes(1)
  net:SetEventLuaCallBack(function(packet)
    if packet.MainID == MAIN and packet.SubID == Command.LOCKSTEP_SUB_START_FIGHT_PUSH then has_begun, heard = true, now() else Room.take(packet) end
  end)
  is_broken, asked, answered = false, nil, nil
  conversation = tonumber(Game.StartOptions.NewId():sub(1, 7), 16)
  local host, port = Room.server()
  if net:Connect(2, "Fight", host, port, take_result, conversation) then
    net:SetNetStateType(NetStateType.Connect)
    say_who()
  else
    is_broken = true
  end
end

local function disconnect()
  net:ClearPacketHold()
  net:Close()
  net:SetNetStateType(NetStateType.Disconnect)
end

local function come_back(time)
  Lost.open()
  -- Set before connecting, because the client must ignore new logic frames until it has caught up on the missed ones.
  GameLogic.s_reconnect = is_built or order.isBack
  disconnect()
  if not answered and not order.kind and has_udp then kind = OTHER[kind] end
  tries, tried = tries + 1, time
  connect()
  if is_built then
    GameMain.s_netFight = net
    if not is_broken then catch_up() end
  end
end

local function next_try() return lost + (TRIES[tries + 1] or TRIES[#TRIES] + LATER * (tries + 1 - #TRIES)) end

local function update(delta)
  local time = now()
  -- The first rendered frame doesn't count, because it may include the time for loading the battle.
  if begun then longest = longest and math.max(longest, delta) or 0 end
  if GameLogic.s_logicFrame ~= frame then frame, heard, has_begun = GameLogic.s_logicFrame, time, true end
  -- Reconnecting only starts after a longer silence, but the player should know at once why nothing moves.
  local stalls = is_built and has_begun and not lost and not begun and time - heard > STALL
  if stalls ~= is_stalled then
    is_stalled = stalls
    if stalls then Lost.open() elseif not lost then Lost.finish() end
  end
  if has_missed then return order.missed() end
  if failure then return order.failed(failure) end
  if is_built and not has_begun and not lost and not asked and time - heard > SILENCE then
    if not knows_why then News.tell "Waiting for the other players to load the battle" end
    knows_why = true
    -- Tells the server again that this client is ready, because only a response shows that the connection still works.
    say_ready()
  end
  local is_silent = (has_begun and is_built or asked or lost) and time - math.max(heard, answered or 0, asked or 0, tried) > SILENCE
  if not lost then
    if not is_broken and not is_silent then return end
    lost, tries = time, 0
  end
  -- Doesn't reconnect again as long as data arrives on the current connection.
  if tries > 0 and not is_broken and not is_silent and (answered or heard > tried) then return end
  if time - math.max(lost, heard) > FightLine.PATIENCE then failure = 'The connection was lost. To rejoin the battle, choose "Play together".'
  elseif time >= next_try() then come_back(time) end
end

local function tell_roles()
  Signals.off("update", tell_roles)
  GameMain.s_eventManager:Send(Event.L2C_BattlePanelInit, nil)
end

local function finish_catch_up(body)
  if body.success == 1 then
    Game.GameUtil.LogInfo(("Caught up with %d logic frames in %.2f s. The longest rendered frame took %.0f ms"):format(
      GameLogic.s_logicFrame - first, now() - begun, (longest or 0) * 1000), "[net]:", true)
    begun = nil
    -- The server has sent all missed logic frames. So the connection works, even if it seemed lost until now.
    lost, asked, heard, is_broken = nil, nil, now(), false
    Lost.finish()
    if GameLogic.s_relogin then Signals.on("update", tell_roles) end
  else
    -- Stops the battle, because it can't continue without the missed logic frames.
    GameMain.s_eventManager:Send(Event.L2C_BattleStop, nil)
    failure = "The missed part of the battle couldn't be loaded."
  end
end

local function show_catch_up(body) Lost.show(body.process - 1) end

function FightLine.open(description)
  order = description
  kind = order.kind or proven
  if not is_told then
    Game.GameUtil.LogWarning("Battles will use TCP, which copes less well with a poor connection than UDP. To enable UDP, install npm and gcc, then start ./play again.", "[net]:", true)
    is_told = true
  end
  is_built, has_begun, is_stalled, has_missed, failure, knows_why = false, false, false, false, nil, false
  begun = nil
  frame, heard, lost, tries, tried = GameLogic.s_logicFrame, now(), nil, 0, 0
  connect()
  Signals.on("update", update)
  Signals.on("ReconnectFinish", finish_catch_up)
  Signals.on("BATTLE_SCENE_INIT_PROCESSING", show_catch_up)
  return net, kind
end

function FightLine.begin()
  is_built, frame = true, GameLogic.s_logicFrame
  -- Sets the endpoint again, because the client may have switched between UDP and TCP while the battle was loading.
  GameMain.s_netFight = net
  if order.isBack or lost then catch_up() else say_ready() end
end

function FightLine.close()
  if not net then return end
  Signals.off("update", update)
  Signals.off("update", tell_roles)
  Signals.off("ReconnectFinish", finish_catch_up)
  Signals.off("BATTLE_SCENE_INIT_PROCESSING", show_catch_up)
  Lost.close()
  disconnect()
  net = nil
end

return FightLine
