-- Keyboard navigation: arrow keys, Return and Escape control the topmost screen.
local Signals = require "Signals"

local Controls, Gui, Key, Time = Zorva.Engine.Controls, Zorva.Engine.Gui, Zorva.Engine.Key, Zorva.Engine.Time

-- These tables are created only once. Creating them in every rendered frame would produce garbage.
local FORWARDS, BACKWARDS = { Key.Down, Key.Right }, { Key.Up, Key.Left }
local PRESS, BACK = { Key.Enter, Key.PadEnter }, { Key.Escape }

local Keys = { PRESS = PRESS, BACK = BACK }
Keys.__index = Keys

-- Open screens, from bottom to top.
local open = {}

function Keys.new(screen)
  return setmetatable({ screen = screen, buttons = {}, rims = {}, chosen = 1 }, Keys)
end

function Keys:add(button, rim)
  rim.Active = false
  local index = #self.buttons + 1
  self.buttons[index], self.rims[index] = button, rim
  button.Entered:Add(function() self:choose(index) end)
end

function Keys:begin()
  open[#open + 1] = self
  self:choose(1)
end

function Keys:leave()
  for i = #open, 1, -1 do
    if open[i] == self then table.remove(open, i) end
  end
end

function Keys:choose(index)
  if #self.buttons == 0 then return end
  self.rims[self.chosen].Active = false
  self.chosen = (index - 1) % #self.buttons + 1
  self.rims[self.chosen].Active = true
end

local function went_down(keys)
  for i = 1, #keys do
    if Controls.WentDown(keys[i]) then return true end
  end
  return false
end

--- Disables all buttons and keys for a number of real seconds.
function Keys:wait(seconds)
  self.ready = Time.SinceStart + seconds
  for _, button in ipairs(self.buttons) do button.Enabled = false end
end

function Keys:work()
  if self.ready then
    if Time.SinceStart < self.ready then return end
    self.ready = nil
    for _, button in ipairs(self.buttons) do button.Enabled = true end
  end
  if went_down(FORWARDS) then self:choose(self.chosen + 1) end
  if went_down(BACKWARDS) then self:choose(self.chosen - 1) end
  local button = self.buttons[self.chosen]
  if went_down(PRESS) and button and button.Enabled then
    button.Clicked:Raise(button.Owner)
  elseif went_down(BACK) and self.screen.back then
    self.screen.back()
  end
end

Signals.on("update", function()
  if Gui.IsTyping then return end
  for i = #open, 1, -1 do
    local keys = open[i]
    if #keys.buttons > 0 or keys.screen.back then return keys:work() end
  end
end)

return Keys
