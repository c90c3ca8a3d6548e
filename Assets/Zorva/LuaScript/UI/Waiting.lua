-- Who waits in the room of a fight server, and how the player wants to fight.
local Screen = require "UI.Screen"

local Engine = Zorva.Engine

local MOST_PLAYERS = 6

local Waiting = {}

local screen

local function hint(state)
  if state.trouble then return state.trouble end
  if #state.players == 0 then return "Looking for the others ..." end
  if state.others_fight then return "A battle is still on: the next begins after it." end
  if state.seconds > 0 then return ("Choose your role: it begins in %d."):format(state.seconds) end
  for _, player in ipairs(state.players) do
    if player.is_lost then return ("%s has lost the line: it begins when all are here."):format(player.name) end
  end
  return "It begins when all are here."
end

--- "next_skin" and "leave" get no arguments.
function Waiting.open(next_skin, leave)
  local parts = {
    image = "Panel", width = 640, height = 520,
    { label = "Play together", size = 44, at = "top", y = -30 },
    { label = "", size = 20, at = "top", y = -90, width = 600, shrinks = true, alpha = 0.8, name = "hint" },
    { label = "", size = 20, at = "top", y = -120, width = 600, shrinks = true, alpha = 0.8, name = "more" },
    { button = "", width = 300, y = -125, click = next_skin, name = "skin" },
    { button = "Back", colour = "button.quiet", width = 300, y = -205, click = leave },
  }
  for i = 1, MOST_PLAYERS do
    parts[#parts + 1] = {
      label = "", size = 28, at = "top", x = i % 2 == 1 and -150 or 150, y = -115 - 40 * math.ceil(i / 2),
      width = 280, shrinks = true, name = "player" .. i,
    }
  end
  screen = Screen.open("Waiting", { parts })
  screen.back = leave
end

--- The state has the "players" with their names, whether one "is_lost", the own "skin", the "seconds" that are left, and
--- whether "others_fight"; or the "trouble" that keeps the player out, and its "remedy". "news" stand where no remedy does.
function Waiting.show(state)
  if not screen then return end
  screen.hint.Text, screen.more.Text = hint(state), state.remedy or state.news
  screen.skin.Owner:Child("text"):Get(Engine.Label).Text = "Role: " .. state.skin
  for i = 1, MOST_PLAYERS do
    local player, label = state.players[i], screen["player" .. i]
    label.Text = player and player.name or ""
    label.Alpha = player and player.is_lost and 0.4 or 1
  end
end

function Waiting.close()
  if screen then screen:close() end
  screen = nil
end

return Waiting
