-- The game flow: from the menu through a battle to its results, and on to the next battle.
local Arena = require "Arena"
local Battle = require "Battle"
local BattlePanel = require "UI.BattlePanel"
local Loading = require "UI.Loading"
local Results = require "UI.Results"

local GameMain, GameLogic, Prefs = Game.GameMain, Game.GameLogic, Zorva.Engine.Prefs

-- The battles in the menu. Battle.lua explains the format of line-ups. Here, the numbers aren't skin IDs: 1 is the skin that the player has
-- chosen, and 2 and 3 are the next ones.
local KINDS = {
  stars = { match = 1, lineUp = "1p-2a-3g-1a-2g-3a" },
  last_one = { match = 2, lineUp = "1p-2t-3t-1t-2t-3t" },
}

-- Maps game modes to the `kind` that BattlePanel, Hints and Results expect.
local TYPES = { [Game.GameModeType.Star] = "stars", [Game.GameModeType.Jedi] = "last_one" }

local Play = { KINDS = KINDS }

--- Names of the roles, by role ID. In online battles, only bots have these names.
Play.NAMES = { "Me", "Mira", "Oda", "Tavi", "Borr", "Pim" }

--- Returns all playable skins, starting with the one that the player has chosen.
function Play.skins()
  local skins, chosen, first = Battle.skins(), Prefs.Get("Skin", 1), 1
  for i, skin in ipairs(skins) do
    if skin == chosen then first = i end
  end
  local found = {}
  for i = 1, #skins do found[i] = skins[(first + i - 2) % #skins + 1] end
  return found
end

function Play.skin() return Play.skins()[1] end

function Play.skin_name() return GameMain.s_gameConfig.skinMetas:Get(Play.skin()).name end

function Play.next_skin()
  local skins = Play.skins()
  Prefs.Set("Skin", skins[2] or skins[1])
  Prefs.Save()
end

-- Returns the name of the battle in KINDS with this match ID. If there is none, returns the name of a battle with the same game mode.
local function kind_of(match)
  for name, kind in pairs(KINDS) do
    if kind.match == match then return name end
  end
  return TYPES[GameMain.s_gameConfig.matchMetas:Get(match).mode_type]
end

local function line_up(kind)
  local skins = Play.skins()
  return (kind.lineUp:gsub("(%d+)(%a)", function(place, who) return skins[(place - 1) % #skins + 1] .. who end))
end

--- Closes the current screen and battle.
function Play.close()
  require("UI.MainMenu").close()
  BattlePanel.close()
  Results.close()
  Loading.close()
  Battle.leave()
end

--- Returns to the menu. If `reason` is given, the menu displays it.
function Play.leave(reason)
  Play.close()
  Arena.close()
  require("UI.MainMenu").open(reason)
end

-- Adds the screens to a battle: loading screen, battle panel and results.
local function show(order, again, leave)
  local function kind() return TYPES[GameMain.s_gameConfig.matchMetas:Get(order.match).mode_type] end
  Play.close()
  Loading.open()
  order.progress = Loading.show
  order.ready = function()
    -- For replays, Battle.lua has already called Arena.look.
    if not order.recording then Arena.look() end
    BattlePanel.open(kind(), again, leave)
    Loading.close()
  end
  local ended = order.ended
  order.ended = function(found)
    if ended then ended(found) end
    BattlePanel.close()
    Results.open(kind(), found, again, leave, function()
      -- Play.watch plays the last saved replay. Without this check, that could be the replay of an earlier battle.
      local is_recorded = order.recording or GameLogic.s_lockstep.replayManager.IsSaved
      if not is_recorded then return leave "The replay of this battle couldn't be saved. See the log." end
      Play.watch(found, again, leave)
    end)
  end
  order.failed = function(why) leave("The battle can't start: " .. (why or "its map or its tables have an error. See the log.")) end
end

--- Runs a battle, then displays its results. Buttons call `again` to start the next battle, and `leave` to return to the menu.
function Play.fight(order, again, leave)
  show(order, again, leave)
  if not order.lineUp:find "%dp" then return order.failed("you aren't in its line-up.") end
  Arena.open(order.match, function() Battle.start(order) end, order.failed)
end

--- Replays the last battle, then displays its results. All parameters are optional. `found` contains the results of the battle, which are
--- only needed for the names of the roles. `again` and `leave` are the same as for Play.fight.
function Play.watch(found, again, leave)
  local order = { names = { unpack(Play.NAMES) } }
  for _, role in ipairs(found and found.roles or {}) do order.names[role.id] = role.name end
  leave = leave or Play.leave
  again = again or function() Play.start(kind_of(order.match)) end
  show(order, again, leave)
  if not Battle.replay(nil, order) then leave("The replay can't be played. See the log.") end
end

function Play.start(name)
  local kind = KINDS[name]
  if not kind or not kind.match or not kind.lineUp then return Play.leave(('KINDS in Play.lua has no match and lineUp for "%s".'):format(name)) end
  local order = {
    match = kind.match, seed = os.time(), lineUp = line_up(kind), names = Play.NAMES,
    run = function()
      -- Simulates the first logic frame before the countdown, because it creates objects that should already be visible.
      GameMain.s_gameServer:PushFrame()
      BattlePanel.count_in(function() GameMain.s_gameServer:StartSimulate() end)
    end,
  }
  Play.fight(order, function() Play.start(name) end, Play.leave)
end

return Play
