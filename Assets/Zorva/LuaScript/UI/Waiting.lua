-- Who waits in the room of a fight server, and how the player wants to fight.
local Screen = require "UI.Screen"

local GameMain = Game.GameMain

local KINDS = { tcp = "Over TCP", udp = "Over UDP" }

local Waiting = {}

local screen

local function hint(state)
  if #state.players == 0 then return "Looking for the others ..." end
  return state.others_fight and "A battle is still on: the next begins after it." or "It begins when all are here."
end

--- "players" is a list of names; the functions get no arguments.
function Waiting.open(state)
  Waiting.close()
  local skin = GameMain.s_gameConfig.skinMetas:Get(state.skin).name
  local parts = {
    image = "Panel", width = 640, height = 520,
    { label = "Play together", size = 44, at = "top", y = -30 },
    { label = hint(state), size = 20, at = "top", y = -90, alpha = 0.8 },
    { button = skin, width = 260, x = -145, y = -125, click = state.next_skin },
    { button = KINDS[state.kind], width = 260, x = 145, y = -125, click = state.next_kind },
    { button = "Back", colour = "button.quiet", width = 260, y = -205, click = state.leave },
  }
  for i, name in ipairs(state.players) do
    parts[#parts + 1] = { label = name, size = 28, at = "top", x = i % 2 == 1 and -145 or 145, y = -100 - 40 * math.ceil(i / 2) }
  end
  screen = Screen.open("Waiting", { parts })
  screen.back = state.leave
end

function Waiting.close()
  if screen then screen:close() end
  screen = nil
end

return Waiting
