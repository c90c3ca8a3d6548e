-- Displays messages about other players during a battle, one after the other.
local Signals = require "Signals"
local Screen = require "UI.Screen"

-- Seconds for which a message is displayed.
local READING = 5

local News = {}

local screen, lines, left

local function update(delta)
  left = left - delta
  if left > 0 then return end
  local line = table.remove(lines, 1)
  if not line then return News.close() end
  screen.line.Text, left = line.text, READING
end

--- Queues a message. `about` is the optional ID of the player concerned. Drops a queued message about the same player, because it is
--- outdated.
function News.tell(text, about)
  if not screen then
    screen, lines, left = Screen.open("News", { { label = "", size = 26, at = "bottom", y = 70, outlined = true, name = "line" } }, 4), {}, 0
    Signals.on("update", update)
  end
  for i, line in ipairs(lines) do
    if about and line.about == about then table.remove(lines, i) break end
  end
  lines[#lines + 1] = { text = text, about = about }
end

function News.close()
  if not screen then return end
  Signals.off("update", update)
  screen:close()
  screen = nil
end

return News
