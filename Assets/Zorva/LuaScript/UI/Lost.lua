-- Tells that the line of a battle is broken, and how far the battle has caught up since.
local Signals = require "Signals"
local Screen = require "UI.Screen"

local WIDTH = 340

-- Coming back and catching up mostly take no longer than a few pictures. So that everybody can read what happened, the
-- first words stay for so many seconds, and the bar takes so many to fill. The battle runs on meanwhile. A long picture,
-- such as one that catches up, counts for no more than the last number.
local READING, FILLING, LONGEST = 0.5, 0.8, 0.2

local Lost = {}

local screen

-- How much has come, if anything has; how much the bar shows; how long the first words still stay.
local share, shown, reading, is_over

local function move(delta)
  delta = math.min(delta, LONGEST)
  reading = reading - delta
  if not share or reading > 0 then return end
  if shown == 0 then screen.title.Text = "Catching up" end
  shown = math.min(shown + delta / FILLING, share)
  screen.bar.FillAmount = shown
  if is_over and shown == 1 then Lost.close() end
end

local function open(text)
  if not screen then
    -- Behind the menu that Escape opens. Below the countdown to the battle, since the one to a respawn is above the own role.
    screen = Screen.open("Lost", {
      { image = "Plain", width = 4000, height = 4000, colour = "night", alpha = 0.5, name = "veil" },
      { image = "Panel", width = 400, height = 104, y = -318 },
      { label = "", size = 44, y = -297, name = "title" },
      { image = "Rim", width = WIDTH + 12, height = 28, y = -345, colour = "3A3466" },
      { image = "BarFill", width = WIDTH, height = 16, y = -345, name = "bar" },
    }, 5)
    Signals.on("update", move)
  end
  share, shown, is_over = nil, 0, false
  screen.veil.Owner.Active = true
  screen.bar.FillAmount = 0
  screen.title.Text = text
end

--- Also when the line breaks again while the battle catches up.
function Lost.open()
  open "Connection lost"
  reading = READING
end

--- How much of the missed part has come, from 0 to 1.
function Lost.show(caught_up)
  if not screen then
    open "Catching up"
    reading = 0
  end
  share = caught_up
end

--- The battle plays on.
function Lost.finish()
  Lost.show(1)
  is_over = true
  screen.veil.Owner.Active = false
end

function Lost.close()
  if not screen then return end
  Signals.off("update", move)
  screen:close()
  screen = nil
end

return Lost
