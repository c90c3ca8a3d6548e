-- Brings the frames of a battle from the fight server. When the line breaks it comes back and catches up:
--
--   FightLine.open {                  -- gives the endpoint, and what carries the battle
--     isBack = false,
--     missed = function() end,        -- the battle ended while the player was away
--     failed = function(why) end,
--   }
--   FightLine.begin()                 -- once the battle is built
--   FightLine.close()
--
-- UDP carries it, which waits least for what gets lost, or TCP where that is all that gets through. "kind" allows only one.
local Signals = require "Signals"
local Lost = require "UI.Lost"
local News = require "UI.News"
local Room = require "Room"

local Engine, GameMain, GameLogic = Zorva.Engine, Game.GameMain, Game.GameLogic
local protocol = com.quorvanel.zorva.protocol.game
local ProtocolUtil = Game.ProtocolUtil
local Event, NetStateType = Game.EventMessageType, Game.NetStateType

local MAIN, WHO, READY, BEGINS = 3, 3, 4, 155

-- Seconds without a frame or an answer after which the line counts as broken.
local SILENCE = 3

-- When it tries to come back, in seconds after the loss; then every further four.
local TRIES = { 0, 1, 2, 4 }
local LATER = 4

local OTHER = { udp = "tcp", tcp = "udp" }

local FightLine = {}

--- Seconds after which nobody tries any more.
FightLine.PATIENCE = 30

-- UDP needs KCP, which not every machine has.
local has_udp = QVEngine.Kcp.IsInstalled
local is_told = has_udp

-- What last got through.
local proven = has_udp and "udp" or "tcp"

-- The number that all datagrams of a connection begin with. Only this client and the server know it: whoever forges the
-- player's address can't speak for him.
local conversation

local net, kind, order
local is_built, has_begun, is_broken, has_missed, failure

-- The player knows why his battle doesn't begin yet.
local knows_why

-- When the last frame came, and until the battle begins the last answer: a server that answers but brings no frames is no
-- good. When this connection last answered, and when it was asked what it still owes.
local frame, heard, answered, asked
local lost, tries, tried

-- Of the catch-up, for the log.
local begun, first, longest

local function now() return Engine.Time.SinceStart end

-- Callbacks only take note, since they may come from inside the endpoint: "update" acts.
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
  ask(WHO, request, function(packet)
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
  ask(READY, protocol.LockstepInitedFightRequest(), function(packet)
    local answer = ProtocolUtil.Deserialize("LockstepInitedFightResponse", packet.ProtoBuf, packet.ProtoLen, 150)
    if answer and answer.start and not has_begun then catch_up() end
  end)
end

local function connect()
  net = kind == "udp" and GameMain.s_netFight_Udp or GameMain.s_netFight_Tcp
  -- The program stands still while it connects, so it is brief, and tried again.
  net:SetNetConnectWaitMS(1000)
  net:SetNetReConnectTimes(1)
  net:SetEventLuaCallBack(function(packet)
    if packet.MainID == MAIN and packet.SubID == BEGINS then has_begun, heard = true, now() else Room.take(packet) end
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
  -- Before anything else: from here on only the catch-up may bring frames.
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
  -- At first it is still told how long the picture before took, such as one that built the battle.
  if begun then longest = longest and math.max(longest, delta) or 0 end
  if GameLogic.s_logicFrame ~= frame then frame, heard, has_begun = GameLogic.s_logicFrame, time, true end
  if has_missed then return order.missed() end
  if failure then return order.failed(failure) end
  if is_built and not has_begun and not lost and not asked and time - heard > SILENCE then
    if not knows_why then News.tell "The battle begins when the others have loaded it" end
    knows_why = true
    -- Only an answer tells that the line holds meanwhile.
    say_ready()
  end
  local is_silent = (has_begun and is_built or asked or lost) and time - math.max(heard, answered or 0, asked or 0, tried) > SILENCE
  if not lost then
    if not is_broken and not is_silent then return end
    lost, tries = time, 0
  end
  -- An attempt that brings something goes on.
  if tries > 0 and not is_broken and not is_silent and (answered or heard > tried) then return end
  if time - math.max(lost, heard) > FightLine.PATIENCE then failure = 'The connection was lost: "Play together" leads back while the battle lasts.'
  elseif time >= next_try() then come_back(time) end
end

local function tell_roles()
  Signals.off("update", tell_roles)
  GameMain.s_eventManager:Send(Event.L2C_BattlePanelInit, nil)
end

local function finish_catch_up(body)
  if body.success == 1 then
    Game.GameUtil.LogInfo(("Caught up with %d frames in %.2f s, the longest picture took %.0f ms"):format(
      GameLogic.s_logicFrame - first, now() - begun, (longest or 0) * 1000), "[net]:", true)
    begun = nil
    -- An answer that came late was also told as missing.
    lost, asked, heard, is_broken = nil, nil, now(), false
    Lost.finish()
    if GameLogic.s_relogin then Signals.on("update", tell_roles) end
  else
    -- At once, or the frames that wait would run across the gap.
    GameMain.s_eventManager:Send(Event.L2C_BattleStop, nil)
    failure = "The missed part of the battle didn't come."
  end
end

local function show_catch_up(body) Lost.show(body.process - 1) end

function FightLine.open(description)
  order = description
  kind = order.kind or proven
  if not is_told then
    Game.GameUtil.LogWarning("Battles go over TCP here, which a bad line holds up longer. For UDP install npm and gcc, then start ./play again.", "[net]:", true)
    is_told = true
  end
  is_built, has_begun, has_missed, failure, knows_why = false, false, false, nil, false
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
  -- It may have changed since the battle was opened.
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
