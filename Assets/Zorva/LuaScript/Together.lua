-- The road of a battle with friends: the room, the battle that the server describes, and back into the room.
local Arena = require "Arena"
local FightLine = require "FightLine"
local Play = require "Play"
local Room = require "Room"
local Signals = require "Signals"
local Waiting = require "UI.Waiting"

local Engine, GameMain, GameLogic, Prefs = Zorva.Engine, Game.GameMain, Game.GameLogic, Zorva.Engine.Prefs
local StartOptions, protocol = Game.StartOptions, com.quorvanel.zorva.protocol.game

local SKINS = 3
local PLAYED = { [Game.GameModeType.Star] = "stars", [Game.GameModeType.Jedi] = "last_one" }

local Together = {}

-- What the room shows: the names of those who wait, the own skin, and what carries the battle.
local state

local function close()
  Waiting.close()
  FightLine.close()
  Room.leave()
end

-- The replay of a battle on which clients disagreed is still on its way when that ends.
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
    if StartOptions.lastLine == "" then StartOptions.lastLine = reason or "left" end
    quit()
    return
  end
  Play.leave(reason)
end

local function show(data)
  if not state then return end
  state.players = {}
  for i = 0, #data.players - 1 do state.players[i + 1] = data.players[i].name end
  state.others_fight = data.step == protocol.MatchStep.START
  if not state.is_over then Waiting.open(state) end
end

local function smallest(sizes)
  local found
  for team = 0, #sizes do
    if sizes[team] and (not found or sizes[team] < sizes[found]) then found = team end
  end
  return found
end

-- Bots join the smallest team, or fight for themselves where there are no teams.
local function line_up(data, match)
  local roles, names, sizes, own = {}, {}, {}, nil
  local id = Room.player_id()
  for team = 0, #match.team_sizes - 1 do sizes[team] = 0 end
  local function join(team, role)
    if sizes[team] then sizes[team] = sizes[team] + 1 end
    roles[#roles + 1] = role .. team
  end
  for i = 0, #data.players - 1 do
    local player = data.players[i]
    local is_own = player.playerId == id
    if is_own then own = player.roleIndex end
    -- A skin that this game doesn't have would keep everybody from playing.
    local skin = GameMain.s_gameConfig.skinMetas:Get(player.roleType) and player.roleType or 1
    names[i + 1] = player.name
    join(player.groupIndex, skin .. (is_own and "p" or "r"))
  end
  for _ = 1, data.aiNumber do join(smallest(sizes) or #roles, "0x") end
  return table.concat(roles, "-"), names, own
end

-- The same on all clients, whoever tells it.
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

local function fight(data, is_back)
  local match = GameMain.s_gameConfig.matchMetas:Get(data.matchId)
  if not match then return leave("The server plays a match that this game doesn't have.") end
  local roles, names, own = line_up(data, match)
  state.is_over = true
  Waiting.close()
  local net = FightLine.open { kind = state.kind, role = own, isBack = is_back, failed = leave }
  local kind = state.kind
  Play.fight(PLAYED[match.mode_type], {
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

-- The replays of all clients tell together where the difference began.
Signals.on("ClientsDiffer", function(data)
  if GameLogic.s_standAlone then return end
  differs, GameLogic.s_errorStep = true, true
  local info, roles = GameLogic.s_lockstep.replayManager.info, {}
  for i = 0, #data.roleIndexes - 1 do roles[i + 1] = data.roleIndexes[i] end
  info.errorFrame, info.errorRoleSort = GameLogic.s_logicFrame, table.concat(roles, ",")
  info.errorLogUrl = ("http://%s:%d/replay"):format(Room.server())
end)

function Together.open(kind)
  local last = state
  Play.close()
  Arena.close()
  Engine.Scene.FindAny("GameInitPanel").Active = false
  state = {
    players = {}, kind = kind or last and last.kind or Prefs.Get("NetKind", "tcp"), skin = Prefs.Get("Skin", 1), leave = function() leave() end,
  }
  function state.next_skin()
    state.skin = state.skin % SKINS + 1
    Prefs.Set("Skin", state.skin)
    Room.choose_skin(state.skin)
  end
  function state.next_kind()
    state.kind = state.kind == "tcp" and "udp" or "tcp"
    Prefs.Set("NetKind", state.kind)
    Waiting.open(state)
  end
  Waiting.open(state)
  Room.join { skin = state.skin, changed = show, build = fight, failed = leave, lost = function(why)
    if not state.is_over then leave(why) end
  end }
end

return Together
