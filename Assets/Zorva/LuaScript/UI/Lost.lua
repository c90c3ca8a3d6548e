-- Covers a battle whose line is broken, and shows how far it has caught up.
local Screen = require "UI.Screen"

local WIDTH = 420

local Lost = {}

local screen

function Lost.open()
  if screen then return end
  screen = Screen.open("Lost", {
    { image = "Plain", width = 4000, height = 4000, colour = "night", alpha = 0.5 },
    { image = "Panel", width = 560, height = 180, y = 40 },
    { label = "Connection lost", size = 44, y = 70, name = "title" },
    { image = "Rim", width = WIDTH + 12, height = 28, y = 0, colour = "3A3466" },
    { image = "BarFill", width = WIDTH, height = 16, y = 0, fill = 0, name = "bar" },
  }, 50)
end

--- From 0 to 1.
function Lost.show(share)
  if not screen then return end
  screen.title.Text = "Catching up"
  screen.bar.FillAmount = share
end

function Lost.close()
  if screen then screen:close() end
  screen = nil
end

return Lost
