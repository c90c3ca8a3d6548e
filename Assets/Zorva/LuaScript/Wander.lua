-- Plays the game automatically by simulating random touches. Used by the command-line option --wander.
local Joysticks = require "UI.Joysticks"
local Signals = require "Signals"

local Engine, GameMain, GameLogic = Zorva.Engine, Game.GameMain, Game.GameLogic
local Controls, Vector2 = Engine.Controls, System.Numerics.Vector2

-- Touch IDs of the two simulated fingers. Real touches have lower IDs, and BattleKeys uses IDs of 100 and above.
local MOVES, STRIKES = 51, 52

local Wander = {}

-- State of the random number generator. The battle's own generator can't be used here, because it must return the same numbers on all
-- clients.
local number

local function random(most)
  number = (number * 16807) % 2147483647
  return number % most
end

local function place(joystick, share, degrees)
  local reach = share * 100 * Engine.DesignSpace.Scale
  return joystick.AreaCenter + Vector2(reach * math.cos(math.rad(degrees)), reach * math.sin(math.rad(degrees)))
end

-- Moves in random directions and uses a random skill from time to time: presses its button, aims, and releases it.
local function play()
  local runs, strikes, aims = 0, 1, nil
  return function(delta)
    local ui = GameLogic.s_ui
    local move = ui.uiJoystick_Move
    if not move or move.IsDestroyed or not GameMain.s_gameLogic:HasPreOver() then return end
    runs, strikes = runs - delta, strikes - delta
    if runs < 0 then
      runs = 0.2 + random(100) / 100
      Controls.Release(MOVES, move.AreaCenter)
      Controls.Press(MOVES, move.AreaCenter)
      Controls.Move(MOVES, place(move, 1, random(360)))
    end
    if strikes > 0 then return end
    if aims then
      Controls.Release(STRIKES, aims)
      aims, strikes = nil, 0.5 + random(100) / 100
    else
      local joystick = ui["uiJoystick_Skill" .. 1 + random(#Joysticks.skills)]
      Controls.Press(STRIKES, joystick.AreaCenter)
      aims = place(joystick, 0.7, random(360))
      Controls.Move(STRIKES, aims)
      strikes = 0.2
    end
  end
end

function Wander.start(seed)
  number = seed
  Signals.on("update", play())
end

return Wander
