-- The flow of online battles: from the lobby to the battle and back.
local Arena = require "Arena"
local Battle = require "Battle"
local FightLine = require "FightLine"
local News = require "UI.News"
local Password = require "UI.Password"
local Play = require "Play"
local Room = require "Room"
local Signals = require "Signals"
local Waiting = require "UI.Waiting"

local Engine, GameMain, GameLogic = Zorva.Engine, Game.GameMain, Game.GameLogic
local StartOptions, protocol = Game.StartOptions, com.quorvanel.zorva.protocol.game
local MatchStep, PlayerState = protocol.MatchStep, protocol.PlayerState

-- Protocols that players can choose with --join. For other values, FightLine.lua chooses the protocol.
local KINDS = { tcp = "tcp", udp = "udp" }

local BECAME = {
  [PlayerState.HERE] = "%s has reconnected",
  [PlayerState.LOST] = "%s has lost connection",
  [PlayerState.LEFT] = "%s has left",
}

local Together = {}

-- waiting   what the lobby displays, see Waiting.show
-- fighters  during a battle: the player's own role ID, the names of all roles, and the connection states of the players
local waiting, fighters

local function close()
  fighters = nil
  News.close()
  Password.close()
  Waiting.close()
  FightLine.close()
  Room.leave()
end

-- After a desync, the client waits this many seconds before it quits, so that it can upload the replay.
local UPLOAD = 3

local differs = false

local function quit()
  local time = Engine.Time.SinceStart + (differs and UPLOAD or 0)
  Signals.on("update", function()
    if Engine.Time.SinceStart >= time then Engine.EngineLoop.Current:Quit() end
  end)
end

local function leave(reason)
  close()
  if StartOptions.isHeadless then
    Game.GameUtil.LogWarning(reason, "[net]:", true)
    quit()
    return
  end
  Play.leave(reason)
end

local function show_waiting(data)
  waiting.players = {}
  for i = 0, #data.players - 1 do
    waiting.players[i + 1] = { name = data.players[i].name, is_lost = data.players[i].state ~= PlayerState.HERE }
  end
  waiting.trouble, waiting.remedy = nil, nil
  waiting.others_fight, waiting.seconds = data.step == MatchStep.START, data.durationTime
  if data.refusedPlayer ~= "" and waiting.seconds == 0 then
    waiting.trouble = ("%s couldn't join, because your versions of the game differ."):format(data.refusedPlayer)
    waiting.remedy = Room.SAME_VERSION
  end
  Waiting.show(waiting)
end

local function show_silence(what, remedy)
  if StartOptions.isHeadless and not waiting.trouble then Game.GameUtil.LogWarning(("%s. %s."):format(what, remedy), "[net]:", true) end
  waiting.players, waiting.trouble, waiting.remedy = {}, what .. ".", remedy .. "."
  Waiting.show(waiting)
end

local function tell_news(data)
  for i = 0, #data.players - 1 do
    local player = data.players[i]
    local id, state = player.roleIndex, player.state
    if id ~= fighters.own and state ~= (fighters.states[id] or PlayerState.HERE) then News.tell(BECAME[state]:format(player.name), id) end
    fighters.states[id] = state
  end
end

local function show(data)
  if not fighters then show_waiting(data) elseif data.step == MatchStep.START then tell_news(data) end
end

-- Returns the team for a role: `wanted` if that team has a free place, otherwise the team with the fewest roles. In modes without teams,
-- returns `wanted` for players, and a separate team for each bot.
local function choose_team(wanted, sizes, match, count)
  if #match.team_sizes == 0 then return wanted or count end
  if wanted and sizes[wanted] and sizes[wanted] < match.team_sizes[wanted] then return wanted end
  local found = 0
  for team = 1, #sizes do
    if sizes[team] < sizes[found] then found = team end
  end
  return found
end

-- Returns the line-up, the names of its roles, and the ID of the player's own role.
local function line_up(data, match)
  local roles, names, sizes, places, own = {}, { unpack(Play.NAMES) }, {}, 0, nil
  for team = 0, #match.team_sizes - 1 do
    sizes[team], places = 0, places + match.team_sizes[team]
  end
  local function join(role, wanted)
    local team = choose_team(wanted, sizes, match, #roles)
    if sizes[team] then sizes[team] = sizes[team] + 1 end
    roles[#roles + 1] = role .. team
  end
  for i = 0, #data.players - 1 do
    local player = data.players[i]
    local is_own = player.playerId == Room.player_id()
    if is_own then own = player.roleIndex end
    -- Replaces a skin that this client doesn't know, because the battle couldn't start with it.
    local skin = GameMain.s_gameConfig.skinMetas:Get(player.roleType) and player.roleType or Battle.skins()[1]
    names[i + 1] = player.name
    join(skin .. (is_own and "p" or "r"), player.groupIndex)
  end
  for _ = 1, data.aiNumber do
    if places == 0 or #roles < places then join "0x" end
  end
  return table.concat(roles, "-"), names, own
end

-- Sets the line that --headless prints at the end. It must be the same on all clients, so that the results can be compared.
local function tell_end(found)
  local winner = "nobody"
  for _, role in ipairs(found.roles) do
    if found.stars then
      if role.isPlayer and found.result ~= 0 then winner = "team " .. (found.result > 0 and role.team or 1 - role.team) end
    elseif role.rank == 1 then
      winner = role.name
    end
  end
  StartOptions.lastLine = ("frame %d, hash %d, winner %s"):format(found.frames, found.hash, winner)
end

-- Called if the battle ended while this player was disconnected. Returns to the lobby, where the others may already be waiting.
local function miss()
  if StartOptions.isHeadless then return leave("The battle is over.") end
  Together.open()
  waiting.news = "Your battle ended while you were away."
  Waiting.show(waiting)
end

local function fight(data, is_back)
  local match = GameMain.s_gameConfig.matchMetas:Get(data.matchId)
  if not match then return leave("The server's game mode doesn't exist. Restart the relay with another --match.") end
  local roles, names, own = line_up(data, match)
  if not own then return leave("The server started a battle without you.") end
  fighters = { own = own, names = names, states = {} }
  Waiting.close()
  local net, kind = FightLine.open { kind = KINDS[StartOptions.join], isBack = is_back, missed = miss, failed = leave }
  Play.fight({
    match = data.matchId, seed = data.seed, lineUp = roles, names = names,
    net = net, kind = kind, server = ("%s-%s"):format(StartOptions.server, data.fightId), isBack = is_back,
    run = FightLine.begin,
    ended = function(found)
      tell_end(found)
      close()
      if StartOptions.isHeadless then quit() end
    end,
  }, function() Together.open() end, leave)
end

-- After a desync, all clients upload their replays. Comparing the replays shows where the desync started.
Signals.on("ClientsDiffer", function(data)
  if GameLogic.s_standAlone then return end
  differs, GameLogic.s_errorStep = true, true
  local info, roles = GameLogic.s_lockstep.replayManager.info, {}
  for i = 0, #data.roleIndexes - 1 do roles[i + 1] = data.roleIndexes[i] end
  info.errorFrame, info.errorRoleSort = GameLogic.s_logicFrame, table.concat(roles, ",")
  local host, port = Room.server()
  info.errorLogUrl = ("http://%s:%d/%s"):format(host, port, data.replay)
  for _, id in ipairs(roles) do
    -- Only reports the local player if `roles` contains nobody else. A longer list may mean that the server can't tell whose game is correct.
    if fighters and id ~= fighters.own then News.tell(("%s's game is out of sync with yours"):format(fighters.names[id]))
    elseif fighters and #roles == 1 then News.tell "Your game is out of sync" end
  end
end)

local function next_skin()
  Play.next_skin()
  waiting.skin = Play.skin_name()
  Waiting.show(waiting)
  Room.tell_choice()
end

local function ask_password()
  local is_missing = StartOptions.password == ""
  if StartOptions.isHeadless then return leave(is_missing and "The relay requires a password. Set it with --password WORD." or "The password is wrong. Set the right one with --password WORD.") end
  close()
  local text = is_missing and "Enter the password that the relay has printed on the host's screen." or "Wrong password. The host's screen shows the current one."
  -- The relay accepted this player before the battle, so it must have been restarted with another password.
  local news = waiting.news and "Your battle is over, because the relay was restarted."
  Password.open(text, news, function(word)
    StartOptions.password = word
    Together.open()
  end, function() leave() end)
end

--- Opens the lobby. Leaves the current battle if there is one, but doesn't end it for the other players.
function Together.open()
  close()
  Play.close()
  Arena.close()
  waiting = { players = {}, seconds = 0, skin = Play.skin_name() }
  Waiting.open(next_skin, function() leave() end)
  Waiting.show(waiting)
  Room.join { changed = show, build = fight, silent = show_silence, failed = leave, locked = ask_password }
end

return Together
