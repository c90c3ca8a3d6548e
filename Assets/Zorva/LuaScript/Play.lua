-- The player's road: from the menu through a battle to its results, and on to the next one.
local Arena = require "Arena"
local Battle = require "Battle"
local BattlePanel = require "UI.BattlePanel"
local Loading = require "UI.Loading"
local Results = require "UI.Results"

local KINDS = {
  stars = { match = 1, lineUp = "1p-2a-3g-1a-2g-3a" },
  last_one = { match = 2, lineUp = "1p-2a-3g-1a-2g-3t" },
}
local NAMES = { "Me", "Mira", "Oda", "Tavi", "Borr", "Pim" }
local SKINS = 3

local Play = {}

local battles = 0

-- Each battle gives all the next skin, so the player comes to know every role.
local function line_up(kind)
  return (kind.lineUp:gsub("%d", function(skin) return (skin + battles - 2) % SKINS + 1 end))
end

--- Takes away a battle or its results.
function Play.close()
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

--- Shows a battle from its loading to its results: what is played, the battle's description, and what leads out of it.
function Play.fight(name, order, again, leave)
  Play.close()
  Loading.open()
  order.progress = Loading.show
  order.ready = function()
    Arena.look()
    BattlePanel.open(name, again, leave)
    Loading.close()
  end
  local ended = order.ended
  order.ended = function(found)
    if ended then ended(found) end
    BattlePanel.close()
    Results.open(name, found, again, leave)
  end
  order.failed = function() leave("This battle can't begin: its map is missing or damaged.") end
  Arena.open(order.match, function() Battle.start(order) end, order.failed)
end

function Play.start(name)
  local kind = KINDS[name]
  battles = battles + 1
  local order = { match = kind.match, seed = os.time(), lineUp = line_up(kind), names = NAMES }
  Play.fight(name, order, function() Play.start(name) end, Play.leave)
end

return Play
