-- One line that says what to do next. Whoever has done it never reads that line again.
local Engine, GameLogic = Zorva.Engine, Game.GameLogic

local function is_held(joystick) return joystick and joystick.joystick_KeyDown end

local function fights()
  local ui = GameLogic.s_ui
  return is_held(ui.uiJoystick_Skill1) or is_held(ui.uiJoystick_Skill2) or is_held(ui.uiJoystick_Skill3)
end

local function model() return GameLogic.s_roles.player.model end

-- In the order in which they are told. One that can't be done yet waits behind the others.
local HINTS = {
  { name = "Run", text = "Run with W A S D", is_done = function() return is_held(GameLogic.s_ui.uiJoystick_Move) end },
  { name = "Carry", text = "Carry the full star to the blue light", kind = "stars",
    can_do = function() return model().EnableStarSkill end,
    is_done = function(hint) return hint.was_shown and not model().EnableStarSkill and GameLogic.s_match.mode.mainTeam.TotalStar > 0 end },
  { name = "Collect", text = "Collect stars", kind = "stars", is_done = function() return model().EnableStarSkill end },
  { name = "Fight", text = "Aim with the mouse and strike with its buttons", is_done = fights },
  { name = "Poison", text = "Be the last one standing, and stay out of the poison", kind = "last_one",
    is_done = function() return GameLogic.s_logicFrame > 900 end },
}

local Hints = {}

local label, kind, shown

local function key(hint) return "Hint" .. hint.name end

function Hints.open(battle, shown_in)
  label, kind, shown = shown_in, battle, nil
  for _, hint in ipairs(HINTS) do
    hint.was_shown = false
    hint.is_over = hint.kind and hint.kind ~= kind or Engine.Prefs.Get(key(hint), 0) == 1
  end
end

function Hints.close() label = nil end

local function next_hint()
  for i = 1, #HINTS do
    local hint = HINTS[i]
    if not hint.is_over and hint:is_done() then
      hint.is_over = true
      Engine.Prefs.Set(key(hint), 1)
    end
    if not hint.is_over and (not hint.can_do or hint.can_do()) then return hint end
  end
end

--- A few times a second.
function Hints.update()
  if not label then return end
  local hint = next_hint()
  if hint == shown then return end
  shown = hint
  if hint then hint.was_shown = true end
  label.Text = hint and hint.text or ""
end

return Hints
