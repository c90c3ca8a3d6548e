-- Tells the player what to do next. A hint never appears again after the player has followed it, but warnings about dangers can reappear.
local Engine, GameLogic = Zorva.Engine, Game.GameLogic

-- The number of updates for which a hint remains visible at least, so that the player can read it. Warnings replace it immediately.
local READING = 6

local label, shown, remaining

local function is_held(joystick) return joystick and joystick.joystick_KeyDown end

-- Buttons are often pressed so briefly that no update notices it, but each skill has a cooldown.
local function was_used(joystick) return joystick and joystick.skill_CD > 0 end

local function fights()
  local ui = GameLogic.s_ui
  return was_used(ui.uiJoystick_Skill1) or was_used(ui.uiJoystick_Skill2) or was_used(ui.uiJoystick_Skill3)
end

-- Returns whether the "Fight" hint applies. In star battles, it only appears while the player's role is in a fight.
local function can_fight()
  return GameLogic.s_roles.player.model:HasState(Game.StateType.Fight) or not GameLogic.s_match:GetStarMode(false)
end

local function has_full_star() return GameLogic.s_roles.player.model.EnableStarSkill end

local function is_drowning() return GameLogic.s_roles.player.model:HasState(Game.StateType.Drowning) end
local function is_in_poison() return GameLogic.s_match:GetPoisionManager():CheckPoison(GameLogic.s_roles.player.model.coord) end

-- All hints. The first one that applies is shown.
--   name     identifies the hint in Hints.done and in the saved settings. Not needed for warnings
--   kind     the only type of battle in which the hint appears
--   can_do   returns whether the hint currently applies
--   danger   the same as can_do, for warnings
--   is_done  returns whether the player has followed the hint
local HINTS = {
  { text = "Swim ashore before you drown", danger = is_drowning },
  { text = "Get out of the poison", kind = "last_one", danger = is_in_poison },
  { name = "Run", text = "Move with W A S D or the arrow keys", is_done = function() return is_held(GameLogic.s_ui.uiJoystick_Move) end },
  { name = "Fight", text = "Aim with the mouse and attack with its buttons", can_do = can_fight, is_done = fights },
  { name = "Carry", text = "Your star is full: carry it to your base, the blue light", kind = "stars", can_do = has_full_star },
  { name = "Collect", text = "Collect small stars: they fill the big one over your head", kind = "stars", is_done = has_full_star },
  { name = "Win", text = "Defeat the others: the last one standing wins", kind = "last_one" },
}

local Hints = { list = HINTS }

function Hints.open(kind, shown_in)
  label, shown, remaining = shown_in, nil, 0
  for _, hint in ipairs(HINTS) do
    hint.is_over = hint.kind and hint.kind ~= kind or hint.name and Engine.Prefs.Get("Hint" .. hint.name, 0) == 1
  end
end

function Hints.close()
  if label then label.Text = "" end
  label = nil
end

local function finish(hint)
  hint.is_over = true
  Engine.Prefs.Set("Hint" .. hint.name, 1)
  Engine.Prefs.Save()
end

--- Marks a hint as followed. Hints without `is_done` need this call.
function Hints.done(name)
  for _, hint in ipairs(HINTS) do
    if hint.name == name and not hint.is_over then finish(hint) end
  end
end

--- Updates the displayed hint. The battle panel calls this several times per second.
function Hints.update()
  if not label then return end
  local following
  for i = 1, #HINTS do
    local hint = HINTS[i]
    if not hint.is_over and hint.is_done and hint.is_done() then finish(hint) end
    local can_do = hint.danger or hint.can_do
    if not following and not hint.is_over and (not can_do or can_do()) then following = hint end
  end
  remaining = remaining - 1
  if following == shown or shown and remaining > 0 and not (following and following.danger) then return end
  shown, remaining = following, READING
  label.Text = following and following.text or ""
end

return Hints
