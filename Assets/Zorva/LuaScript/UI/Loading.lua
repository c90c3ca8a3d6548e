-- The loading screen of a battle, with a progress bar.
local Signals = require "Signals"
local Screen = require "UI.Screen"

local WIDTH = 420

local Loading = {}

local screen
local share, shown

-- Moves the bar smoothly towards the actual progress, which is only reported in steps.
local function move(delta)
  shown = shown + (share - shown) * math.min(delta * 8, 1)
  screen.bar.FillAmount = shown
end

function Loading.open()
  share, shown = 0.15, 0
  screen = Screen.open("Loading", {
    { image = "Plain", width = 4000, height = 4000, colour = "night" },
    { image = "Star", width = 92, height = 92, y = 70 },
    { label = "Zorva", size = 64, y = -10 },
    { image = "Rim", width = WIDTH + 12, height = 28, y = -90, colour = "3A3466" },
    { image = "BarFill", width = WIDTH, height = 16, y = -90, fill = 0, name = "bar" },
  }, 100)
  Signals.on("update", move)
end

function Loading.show(task)
  share = 0.15 + 0.85 * task.Process
end

function Loading.close()
  if not screen then return end
  Signals.off("update", move)
  screen:close()
  screen = nil
end

return Loading
