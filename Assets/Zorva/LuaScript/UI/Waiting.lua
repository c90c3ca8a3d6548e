-- The lobby, where players wait for the next online battle and choose their roles.
local Screen = require "UI.Screen"

local Engine = Zorva.Engine

local MOST_PLAYERS = 6

local Waiting = {}

local screen

local function hint(state)
  if state.trouble then return state.trouble end
  if #state.players == 0 then return "Connecting to the server ..." end
  if state.others_fight then return "A battle is in progress. You'll join the next one." end
  if state.seconds > 0 then return ("Choose your role. The battle starts in %d s."):format(state.seconds) end
  for _, player in ipairs(state.players) do
    if player.is_lost then return ("%s has lost connection. The battle starts when everyone is here."):format(player.name) end
  end
  return "Waiting for more players ..."
end

--- Opens the lobby. Its buttons call `next_skin` to choose another role, and `leave` to return to the menu.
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

--- Updates the lobby. Fields of `state`:
---   players         a list of { name = TEXT, is_lost = whether the player is disconnected }
---   skin            the name of the player's own role
---   seconds         remaining time to choose a role, or 0
---   others_fight    whether a battle is in progress
---   trouble, remedy a problem and its solution
---   news            a message, displayed if there is no remedy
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
