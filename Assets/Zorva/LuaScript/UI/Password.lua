-- Asks the player for the password of a relay.
local Signals = require "Signals"
local Screen = require "UI.Screen"

local Controls, Key, RawInputKind = Zorva.Engine.Controls, Zorva.Engine.Key, Zorva.Engine.RawInputKind

local Password = {}

local screen, word

local function letter(code)
  if code < 0x80 then return string.char(code) end
  local rest = ""
  local first = 0x40
  while code >= first do
    rest = string.char(0x80 + code % 0x40) .. rest
    code, first = math.floor(code / 0x40), first / 2
  end
  return string.char(0x100 - 2 * first + code) .. rest
end

local function show() screen.word.Text = word .. "_" end

local function is_backspace(event)
  return (event.Kind == RawInputKind.KeyDown or event.Kind == RawInputKind.KeyRepeat) and event.Id == Key.Backspace
end

local function take_keys()
  local events = Controls.Events
  for i = 0, #events - 1 do
    local event = events[i]
    if event.Kind == RawInputKind.Text then word = word .. letter(event.Id)
    elseif is_backspace(event) then word = word:gsub("[^\128-\191][\128-\191]*$", "") end
    show()
  end
end

--- Opens the prompt. `news` is an optional message above the text. Calls `enter` with the password that the player has typed.
function Password.open(text, news, enter, leave)
  word = ""
  screen = Screen.open("Password", {
    {
      image = "Panel", width = 640, height = 420,
      { label = "Play together", size = 44, at = "top", y = -30 },
      { label = news or "", size = 20, at = "top", y = -88, width = 600, shrinks = true, alpha = 0.8 },
      { label = text, size = 20, at = "top", y = -116, width = 600, shrinks = true, alpha = 0.8 },
      { image = "Plain", width = 420, height = 52, colour = "night", alpha = 0.5, y = 30 },
      { label = "", size = 28, y = 30, width = 400, shrinks = true, name = "word" },
      { button = "Join", name = "join", width = 300, y = -60, click = function()
        Password.close()
        enter(word)
      end },
      { button = "Back", colour = "button.quiet", width = 300, y = -140, click = leave },
    },
  })
  screen.back = leave
  show()
  Signals.on("update", take_keys)
end

function Password.close()
  if not screen then return end
  Signals.off("update", take_keys)
  screen:close()
  screen = nil
end

return Password
