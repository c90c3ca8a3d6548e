-- The panel that displays "Reconnecting ..." in online battles. After reconnecting, it displays the progress of catching up.
local Signals = require "Signals"
local Screen = require "UI.Screen"

local WIDTH = 340

-- Reconnecting and catching up usually take only a few rendered frames. The panel stays open longer, so that players can read it. The
-- battle continues meanwhile.

-- Minimum number of seconds for which "Reconnecting ..." is displayed.
local READING = 0.5

-- Minimum number of seconds until the progress bar is full.
local FILLING = 0.8

-- The screen slowly darkens after this many seconds. Otherwise, it would flash after every short interruption.
local PATIENCE = 0.3

-- The animation advances by at most this many seconds per rendered frame. The client usually catches up in one long frame, which would
-- otherwise skip the animation.
local LONGEST = 0.2

local Lost = {}

local screen

-- share    the actual progress of catching up, from 0 to 1, or nil before it starts
-- shown    the progress that the bar displays
-- reading  remaining seconds for which "Reconnecting ..." is displayed
-- waited   seconds since the start of the interruption
-- is_over  whether the client has caught up
local share, shown, reading, waited, is_over

local function move(delta)
  delta = math.min(delta, LONGEST)
  reading, waited = reading - delta, waited + delta
  screen.veil.Alpha = is_over and 0 or math.min(math.max(waited - PATIENCE, 0), 0.5)
  if not share or reading > 0 then return end
  if shown == 0 then screen.title.Text = "Catching up" end
  shown = math.min(shown + delta / FILLING, share)
  screen.bar.FillAmount = shown
  if is_over and shown == 1 then Lost.close() end
end

local function open(text)
  -- Each attempt to reconnect calls this function, but they all belong to the same interruption.
  if not screen or is_over then waited = 0 end
  if not screen then
    -- The panel is drawn behind the battle menu. It is at the bottom of the screen, so that the countdown and the news stay visible.
    screen = Screen.open("Lost", {
      { image = "Plain", width = 4000, height = 4000, colour = "night", alpha = 0, name = "veil" },
      { image = "Panel", at = "bottom", width = 400, height = 64, y = 4,
        { label = "", size = 30, y = 11, name = "title" },
        { image = "Rim", width = WIDTH + 8, height = 18, y = -17, colour = "3A3466" },
        { image = "BarFill", width = WIDTH, height = 10, y = -17, name = "bar" },
      },
    }, 5)
    Signals.on("update", move)
  end
  share, shown, is_over = nil, 0, false
  screen.bar.FillAmount = 0
  screen.title.Text = text
end

--- Opens the panel, or resets it if the connection is lost again while catching up.
function Lost.open()
  open "Reconnecting ..."
  reading = READING
end

--- Displays the progress of catching up, from 0 to 1.
function Lost.show(caught_up)
  if not screen then
    open "Catching up"
    reading = 0
  end
  share = caught_up
end

--- Called when the client has caught up. Fills the bar, then closes the panel.
function Lost.finish()
  Lost.show(1)
  is_over = true
end

function Lost.close()
  if not screen then return end
  Signals.off("update", move)
  screen:close()
  screen = nil
end

return Lost
