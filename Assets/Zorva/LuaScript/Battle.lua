-- Runs a battle:
--
--   Battle.start {
--     match = 1,                        -- ID of the match type in the config tables
--     seed = 42,                        -- seed of the random numbers
--     lineUp = "1p-2a-3g-1a-2s-3t",     -- the roles, see below
--     ready = function() end,           -- called when everything is loaded, right before the battle starts
--     run = function() end,             -- starts the simulation. By default, the client generates the logic frames itself
--     ended = function(results) end,    -- called when the battle is decided. The roles remain until Battle.leave()
--     failed = function(reason) end,    -- called if the battle can't start
--
--     -- Only for online battles:
--     net = endpoint, kind = "tcp",     -- the connection that receives the logic frames, and its protocol
--     isBack = true,                    -- the client rejoins a running battle and has to catch up first
--   }
--
-- A role in the line-up consists of a skin ID, a letter for who controls it, and optionally a team:
--   p  the local player            r  another player
--   s  a bot that stands still     a  an attacking bot      g  a greedy bot      t  a timid bot
--   x  a bot with a random skin and behaviour (the skin ID is ignored)
-- For example, "2r1" is another player with skin 2 in team 1.
--
-- All clients must use the same match, seed and line-up. Only the "p" and "r" of the players differ.
local Arena = require "Arena"
local Signals = require "Signals"

local GameMain, GameLogic = Game.GameMain, Game.GameLogic
local Event = Game.EventMessageType

local BOTS = {
  s = { kind = Game.AIType.Still, count = "g_still_ai_count" },
  a = { kind = Game.AIType.Attack, count = "g_attack_ai_count" },
  g = { kind = Game.AIType.Greedy, count = "g_greedy_ai_count" },
  t = { kind = Game.AIType.Timid, count = "g_timid_ai_count" },
}

local ALONE = "alone"
local GRASS = "Art/Material/Environment/"
local MOST_ROLES = 6

-- Number of creatures of each type to create in advance, one for each half of the map. The client creates more if necessary.
local READY_CREATURES = 2

-- The possible behaviours of random bots, with the same letters as in the line-up.
local DRAWN_BOTS = { "a", "g", "t" }

local Battle = {}

-- The description of the current battle, from the start of loading until the results are closed.
local current

-- The description of a replay whose map is still loading.
local coming

local function each(list)
  local i = -1
  return function()
    i = i + 1
    if i < #list then return list[i] end
  end
end

-- Returns the team of the nth role. Teams are filled one after the other. In modes without teams, each role is its own team.
local function team_of(match, n)
  local team = 0
  for size in each(match.team_sizes) do
    if n <= size then return team end
    n, team = n - size, team + 1
  end
  return n - 1
end

local function dress(config, order, item, skin)
  local look = config.skinMetas:Get(skin) or error("there is no skin " .. skin, 0)
  item.skin_id, item.cfg_id = skin, look.role_id
  item.name = order.names and order.names[item.id] or look.name
end

local function steer(item, bot)
  item.roleType, item.aiType = Game.RoleType.AI, bot.kind
  _G[bot.count] = _G[bot.count] + 1
end

--- Returns the IDs of all playable skins. A skin is playable if its role has skills.
function Battle.skins()
  local skins = {}
  for skin in each(GameMain.s_gameConfig.skinMetas:All()) do
    if #skin.role_meta.skill > 0 then skins[#skins + 1] = skin.id end
  end
  return skins
end

-- Returns the skins that the fewest roles have so far.
local function rarest_skins(config)
  local uses, least, rarest = {}, math.huge, {}
  for _, list in ipairs { config.roleConfig.listRoleItems, config.aiConfig.listRoleItems } do
    for item in each(list) do uses[item.skin_id] = (uses[item.skin_id] or 0) + 1 end
  end
  for _, skin in ipairs(Battle.skins()) do
    local count = uses[skin] or 0
    if count < least then least, rarest = count, {} end
    if count == least then rarest[#rarest + 1] = skin end
  end
  return rarest
end

-- Chooses skins and behaviours of random bots. Uses the battle's random numbers, so the result is the same on all clients.
local function draw_bots(config, order)
  for _, item in ipairs(order.drawn) do
    local function draw(most) return Game.MathUtil.Random(1, most, Game.RandomType.Role_Pos, Game.WorldObjectType.Role, item.id) end
    local skins = rarest_skins(config)
    dress(config, order, item, skins[draw(#skins)])
    steer(item, BOTS[DRAWN_BOTS[draw(#DRAWN_BOTS)]])
  end
end

local function add_roles(config, match, order)
  for _, bot in pairs(BOTS) do _G[bot.count] = 0 end
  local id = 0
  order.drawn = {}
  for skin, who, team in order.lineUp:gmatch("(%d+)(%a)(%d*)") do
    id = id + 1
    local item = Game.RoleItemConfig()
    item.id, item.groupIndex = id, tonumber(team) or team_of(match, id)
    if who == "x" then
      order.drawn[#order.drawn + 1] = item
      config.aiConfig.listRoleItems:Add(item)
    elseif BOTS[who] then
      dress(config, order, item, tonumber(skin))
      steer(item, BOTS[who])
      config.aiConfig.listRoleItems:Add(item)
    else
      dress(config, order, item, tonumber(skin))
      item.roleType = who == "p" and Game.RoleType.Player or Game.RoleType.Role
      config.roleConfig.listRoleItems:Add(item)
    end
  end
  if id < 1 or id > MOST_ROLES then error("a line-up must be a string such as 1p-2a with at most " .. MOST_ROLES .. " roles", 0) end
end

local function add_items(config, scene)
  local lists = {
    [Game.DynamicItemType.Food] = { scene.foodConfig.listFoodItems, Game.FoodItemConfig },
    [Game.DynamicItemType.Star] = { scene.starConfig.listStarItems, Game.StarItemConfig },
    [Game.DynamicItemType.Tool] = { scene.toolConfig.listToolItems, Game.ToolItemConfig },
  }
  for row in each(config.dynamicMetas:All()) do
    local list = lists[row.type]
    if list then
      local item = list[2]()
      item.cfg_id = row.id
      list[1]:Add(item)
    else
      for _ = 1, READY_CREATURES do config.neutralConfig:AddNeutralItem(row.skin_id) end
    end
  end
  -- AddNeutralItem uses asset names, which several creatures can share. This replaces them with the names of the skins.
  for item in each(config.neutralConfig.listRoleItems) do item.name = config.skinMetas:Get(item.skin_id).name end
  for row in each(config.holeMetas:All()) do
    local item = Game.HoleItemConfig()
    item.cfg_id = row.id
    scene.holeConfig.listHoleItems:Add(item)
  end
end

local function describe(order)
  local config = GameMain.s_gameConfig
  local match = config.matchMetas:Get(order.match) or error("there is no match " .. tostring(order.match), 0)
  config:ClearAll()

  local common = config.commonConfig
  common.matchID, common.seed = order.match, order.seed
  common.netType, common.fightID = order.kind or ALONE, order.lineUp
  common.serverName = order.server or ""

  local scene = config.sceneConfig
  scene.sceneName, scene.cfgIndex = match.env_name, match.env_cfg_index
  scene.linePrefabPath = "Prefab/Config/Line.prefab"
  for _, kind in ipairs { "Into", "Stay", "Walk" } do scene.waterConfig:Add(kind, ("Prefab/Gfx/Environment/Water_%s.prefab"):format(kind)) end
  local grass = scene.grassConfig
  grass.normal, grass.alpha, grass.shake = GRASS .. "Grass.mat", GRASS .. "GrassAlpha.mat", GRASS .. "GrassShake.mat"
  scene.bulletConfig:Clear()
  add_items(config, scene)
  add_roles(config, match, order)
end

local function results()
  local mode, roles = GameLogic.s_match.mode, {}
  for i = 0, GameLogic.s_roles.RoleCount - 1 do
    local role = GameLogic.s_roles:GetByIndex(i)
    roles[i + 1] = { id = role.id, name = role.name, team = role.model.TeamID, rank = role.Rank, isPlayer = role:IsPlayer(),
      kills = current.kills[role.id] or 0 }
  end
  local stars = GameLogic.s_match:GetStarMode(false) and { own = mode.mainTeam.TotalStar, others = mode.enemyTeam.TotalStar }
  return { result = mode:GetResult(), frames = current.frames, hash = GameLogic.s_lockstep.hash, roles = roles, stars = stars or nil }
end

-- Counts how many players and bots each role has killed. The client's own statistics also count killed creatures.
Signals.on("C2L_RoleKillComplete", function(body)
  if current then current.kills[body.RoleID] = (current.kills[body.RoleID] or 0) + 1 end
end)

-- Sends "BattleOver" to other scripts, one "update" after the end of the battle. By then, the results or the menu are open, so the
-- player isn't stuck if one of these scripts fails.
local function tell_end()
  Signals.off("update", tell_end)
  Signals.send "BattleOver"
end

-- Ends the battle and reports its results. Runs in an "update", because a battle can't be ended while a logic frame is being simulated, and
-- waits until players have seen what decided the battle.
local function finish(delta)
  local order = current
  if order and order.moment and order.moment > 0 then
    order.moment = order.moment - delta
    return
  end
  Signals.off("update", finish)
  if not order or not order.moment or order.isOver then return end
  order.isOver = true
  local found = results()
  GameMain.s_eventManager:Send(Event.L2C_BattleFinish, nil)
  if order.ended then order.ended(found) end
  Signals.on("update", tell_end)
end

-- Stops the simulation immediately when the battle is decided. Otherwise, logic frames that arrive before the next "update" would change
-- the results. There can be many of them while a client is catching up.
local function decide()
  if not current or current.moment then return end
  current.frames, current.moment = GameLogic.s_logicFrame, Game.CameraController.LastMoment
  GameMain.s_eventManager:Send(Event.L2C_BattleStop, nil)
  -- Arena.hold is a separate listener, so that the results are displayed even if it fails.
  Signals.on("update", Arena.hold)
  Signals.on("update", finish)
end
Signals.on("QuitFight", decide)

local function fail(why)
  local order = current
  Battle.leave()
  if order and order.failed then order.failed(why) end
end
Signals.on("MapInitFailed", function() fail() end)

-- Loads the battle that `describe` has configured, then starts it with `begin`.
local function enter(order, begin)
  current, order.kills = order, {}
  GameLogic.s_match.matchID = order.match
  GameLogic.s_standAlone = GameMain.s_gameConfig.commonConfig.netType == ALONE
  GameLogic.s_replayPause = false
  local root, is_back = GameMain.s_gameMain, order.isBack == true
  GameLogic.s_reconnect, GameLogic.s_relogin, GameMain.s_gameLogic.c_reconnect_ever = is_back, is_back, is_back
  root:PreInit()
  GameMain.s_netFight = order.net
  draw_bots(GameMain.s_gameConfig, order)
  root:Init(function()
    if current ~= order then return end
    local done, mistake = xpcall(function()
      if order.recording then Arena.look() end
      if order.ready then order.ready() end
      -- Clients that rejoin a battle send this event later, when they have caught up. See FightLine.lua.
      if not is_back then GameMain.s_eventManager:Send(Event.L2C_BattlePanelInit, nil) end
      begin()
    end, debug.traceback)
    if done then return end
    fail "a script has an error. See the log."
    error(mistake, 0)
  end, order.progress)
end

function Battle.start(order)
  GameLogic.s_replayEnable = false
  Battle.leave()
  local known, problem = pcall(describe, order)
  if not known then
    if order.failed then return order.failed(problem) end
    error(problem, 0)
  end
  enter(order, order.run or function() GameMain.s_gameServer:StartSimulate() end)
end

-- Ends a replay after its last logic frame. This is necessary if the player left the recorded battle before it was decided.
local function end_replay()
  if current and current.recording and GameLogic.s_logicFrame < current.recording:GetFrameCount() then return end
  Signals.off("update", end_replay)
  if current and current.recording then decide() end
end

-- Skips the opening and the countdown of an online battle, because nothing moves until they are over.
local function skip_opening(recording)
  for next_frame = 1, math.min(GameLogic.s_match:GetPreFrame(), recording:GetFrameCount()) do
    GameMain.s_gameLogic:Simulate()
    GameLogic.s_logicFrame = next_frame
  end
end

--- Plays a replay. `path` is its file, or nil for the replay that was saved last. Returns false if it can't be loaded.
---
--- `order` is optional. It can contain the functions `ready`, `ended`, `failed` and `progress`, the `names` of bots, and `speed`. A speed
--- of 2 is twice as fast.
function Battle.replay(path, order)
  order = order or {}
  Battle.leave()
  local recording = GameLogic.s_lockstep.replayManager
  if not recording:LoadReplay(path) then return false end
  local info = recording.info
  order.match, order.seed, order.lineUp, order.kind, order.names = info.matchID, info.seed, info.fightID, info.netType, order.names or {}
  for player in each(info.list) do order.names[player.id] = player.name end
  local known, problem = pcall(describe, order)
  if not known then
    print("This replay can't be played: " .. problem)
    recording:Destroy()
    return false
  end
  order.recording, coming = recording, order
  Arena.open(order.match, function()
    if coming ~= order then return end
    GameLogic.s_replayEnable, GameLogic.s_replaySpeedEnable = true, true
    GameLogic.s_replaySpeed = math.ceil(Game.GameConst.logicFramesPerSecond * (order.speed or 1))
    enter(order, function()
      skip_opening(recording)
      GameMain.s_gameLogic:StartReplay()
      Signals.on("update", end_replay)
    end)
  end, order.failed or Arena.close)
  return true
end

--- Leaves the current battle and removes everything that belongs to it.
function Battle.leave()
  coming = nil
  local order = current
  if not order then return end
  current = nil
  Signals.off("update", finish)
  GameMain.s_gameMain:Destroy()
  GameMain.s_gameMain:AfterAccount()
  if not order.isOver then Signals.on("update", tell_end) end
  -- Lua's garbage collector doesn't know how much .NET memory a battle occupies, so it wouldn't run soon enough.
  collectgarbage()
end

-- Loads the modders' rules last. Without this entry, they couldn't use `require "Battle"`, because this script is still loading.
package.loaded.Battle = Battle
require "Mods"

return Battle
