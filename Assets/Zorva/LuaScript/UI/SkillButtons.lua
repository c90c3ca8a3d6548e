-- The skill buttons in battles. Each displays the icon of the skill, its key and its cooldown.
local Joysticks = require "UI.Joysticks"

local Engine, KeyUse, GameLogic = Zorva.Engine, Game.KeyUse, Game.GameLogic
local Key = Engine.Key

local SKILLS = 3

-- The images or texts that represent keys. A skill's button displays the first key in this list that uses the skill. Keys with the
-- functions Tap1 to Tap3 don't count.
local KEY_SIGNS = {
  { Key.MouseLeft, image = "MouseLeft" }, { Key.MouseRight, image = "MouseRight" }, { Key.Space, label = "Space" },
}
for letter in ("JKLABCDEFGHIMNOPQRSTUVWXYZ"):gmatch(".") do KEY_SIGNS[#KEY_SIGNS + 1] = { Key[letter], label = letter } end

local SECONDS = {}
for i = 0, 99 do SECONDS[i] = tostring(i) end

local SkillButtons = {}

local skills

local function key_sign(n)
  for _, sign in ipairs(KEY_SIGNS) do
    local use = Game.BattleKeys.Get(sign[1]) - n + 1
    if use == KeyUse.Skill1 or use == KeyUse.Strike1 then return sign end
  end
  return { label = "" }
end

-- Returns the parts of the nth button. Its position is relative to the lower left corner of the layout. Scripts can move the button during
-- a battle: the touch area follows it. That's why only an inner part is animated.
local function part(n)
  local x, y, radius = unpack(Joysticks.skills[n])
  local sign = key_sign(n)
  return {
    name = "skill" .. n, x = x, y = y,
    { name = "face" .. n, moves = "Art/Animation/UI/SkillButton.controller",
      { image = "Round", width = 2 * radius, height = 2 * radius, alpha = 0.85 },
      { picture = "", width = 1.3 * radius, height = 1.3 * radius, name = "icon" .. n },
      { image = "Cover", width = 2 * radius, height = 2 * radius, name = "cover" .. n, fill = 0, rises = true },
      { image = "Pressed", width = 2 * radius, height = 2 * radius, name = "pressed" .. n, hidden = true },
      { label = "", size = 34, outlined = true, name = "seconds" .. n },
      { image = sign.image, label = sign.label, size = 18, outlined = sign.label and true, y = -radius + 4 },
    },
  }
end

--- Returns all skill buttons, as parts to add to a screen.
function SkillButtons.parts() return { part(1), part(2), part(3) } end

--- Connects the buttons of an open screen with the skills of the current battle. Hides buttons for which the player's role has no skill.
function SkillButtons.attach(screen)
  Joysticks.attach({ screen.icon1, screen.icon2, screen.icon3 }, { screen.skill1, screen.skill2, screen.skill3 })
  skills = {}
  for n = 1, SKILLS do
    screen["skill" .. n].Active = n <= #GameLogic.s_roles.player.model.meta.skill
    skills[n] = {
      joystick = GameLogic.s_ui["uiJoystick_Skill" .. n], refusals = 0, movement = screen["face" .. n]:Get(Engine.Animator),
      icon = screen["icon" .. n], cover = screen["cover" .. n], label = screen["seconds" .. n], pressed = screen["pressed" .. n].Owner,
    }
  end
end

local function show(skill, is_alive)
  local joystick = skill.joystick
  -- skill_RealCD changes more smoothly than skill_CD, but only while the player is alive.
  local left = is_alive and joystick.skill_RealCD or joystick.skill_CD
  if left ~= skill.left then
    skill.left = left
    skill.cover.FillAmount = left
  end
  local seconds = math.ceil(left * joystick.skill_SecondCD)
  if seconds ~= skill.seconds then
    skill.seconds = seconds
    skill.label.Text = seconds > 0 and SECONDS[math.min(seconds, 99)] or ""
  end
  local works = joystick.skill_Enable and joystick.skill_CanUse
  if works ~= skill.works then
    skill.works = works
    skill.icon.Alpha = works and 1 or 0.3
  end
  local pressed = joystick.IsPressed
  if pressed ~= skill.is_pressed then
    skill.is_pressed = pressed
    skill.pressed.Active = pressed
  end
  local refusals = joystick.skill_Refusals
  if refusals ~= skill.refusals then
    skill.refusals = refusals
    skill.movement:Play("Shake", 0, 0)
  end
end

--- Updates the buttons. Called in every rendered frame.
function SkillButtons.update()
  local is_alive = GameLogic.s_roles.player.model.Alive
  for n = 1, SKILLS do show(skills[n], is_alive) end
end

return SkillButtons
