-- The player's road: from the menu through a battle to its results, and on to the next one.
local Arena = require "Arena"
local Battle = require "Battle"
local BattlePanel = require "UI.BattlePanel"
local Loading = require "UI.Loading"
local Results = require "UI.Results"

local GameMain, GameLogic, Prefs = Game.GameMain, Game.GameLogic, Zorva.Engine.Prefs

-- The player's own skin stands first; the others follow it.
local KINDS = {
  stars = { match = 1, lineUp = "1p-2a-3g-1a-2g-3a" },
  last_one = { match = 2, lineUp = "1p-2a-3g-1a-2g-3t" },
}

-- Panel, hints and results speak of stars or of the last one standing. A mode of any name is of one of these types.
local TYPES = { [Game.GameModeType.Star] = "stars", [Game.GameModeType.Jedi] = "last_one" }

local Play = {}

--- What the roles of a battle are called, by their ids. Friends have names of their own.
Play.NAMES = { "Me", "Mira", "Oda", "Tavi", "Borr", "Pim" }

--- The skins that can be played: first the one that the player has chosen, alone and with friends, then those behind it.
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

-- What plays the match of a recording, or at least one of its type.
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

--- Takes away the menu, or a battle or its results.
function Play.close()
  require("UI.MainMenu").close()
  BattlePanel.close()
  Results.close()
  Loading.close()
  Battle.leave()
end

--- Back to the menu, which tells why if there is a reason.
function Play.leave(reason)
  Play.close()
  Arena.close()
  require("UI.MainMenu").open(reason)
end

-- Lets a battle be seen from its loading to its results.
local function show(order, again, leave)
  local function kind() return TYPES[GameMain.s_gameConfig.matchMetas:Get(order.match).mode_type] end
  Play.close()
  Loading.open()
  order.progress = Loading.show
  order.ready = function()
    -- A replay has done so already.
    if not order.recording then Arena.look() end
    BattlePanel.open(kind(), again, leave)
    Loading.close()
  end
  local ended = order.ended
  order.ended = function(found)
    if ended then ended(found) end
    BattlePanel.close()
    Results.open(kind(), found, again, leave, function()
      -- Otherwise the last battle that was recorded would play instead.
      local is_recorded = order.recording or GameLogic.s_lockstep.replayManager.IsSaved
      if not is_recorded then return leave "This battle can't be shown again: it wasn't recorded, and the log says why." end
      Play.watch(found, again, leave)
    end)
  end
  order.failed = function(why) leave("This battle can't begin: " .. (why or "its map is missing or damaged.")) end
end

--- Plays a battle by its description and shows its results, which lead to the next one or out of it.
function Play.fight(order, again, leave)
  show(order, again, leave)
  if not order.lineUp:find "%dp" then return order.failed("nobody in it is you.") end
  Arena.open(order.match, function() Battle.start(order) end, order.failed)
end

--- Shows the last battle once more, as it was fought, and its results. All may be left out: what it ended with, which
--- names the roles, and what begins the next battle and leaves.
function Play.watch(found, again, leave)
  local order = { names = { unpack(Play.NAMES) } }
  for _, role in ipairs(found and found.roles or {}) do order.names[role.id] = role.name end
  leave = leave or Play.leave
  again = again or function() Play.start(kind_of(order.match)) end
  show(order, again, leave)
  if not Battle.replay(nil, order) then leave("This battle can't be shown again: the log tells why.") end
end

function Play.start(name)
  local kind = KINDS[name]
  if not kind or not kind.match or not kind.lineUp then return Play.leave(('KINDS in Play.lua has no match and lineUp for "%s".'):format(name)) end
  local order = {
    match = kind.match, seed = os.time(), lineUp = line_up(kind), names = Play.NAMES,
    run = function()
      -- Its first frame lays out what there is to see meanwhile.
      GameMain.s_gameServer:PushFrame()
      BattlePanel.count_in(function() GameMain.s_gameServer:StartSimulate() end)
    end,
  }
  Play.fight(order, function() Play.start(name) end, Play.leave)
end

return Play
