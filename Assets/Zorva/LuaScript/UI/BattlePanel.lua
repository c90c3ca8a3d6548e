-- What the player sees over a battle: clock, stars, skills, what to do next, and who struck him down.
--
-- Whatever runs in every picture reads and writes only numbers of objects that it has at hand: that makes no garbage.
local Signals = require "Signals"
local BattleMenu = require "UI.BattleMenu"
local Hints = require "UI.Hints"
local Joysticks = require "UI.Joysticks"
local Screen = require "UI.Screen"

local Engine, GameMain, GameLogic = Zorva.Engine, Game.GameMain, Game.GameLogic
local Event, Key, KeyUse = Game.EventMessageType, Engine.Key, Game.KeyUse
local load = Game.GameUtil.InstantiateFromResourcesPath

local SKILLS = 3

-- Keys in the order in which a button tells them, and how.
local KEY_SIGNS = {
  { Key.MouseLeft, image = "MouseLeft" }, { Key.MouseRight, image = "MouseRight" }, { Key.Space, label = "Space" },
}
for letter in ("JKLABCDEFGHIMNOPQRSTUVWXYZ"):gmatch(".") do KEY_SIGNS[#KEY_SIGNS + 1] = { Key[letter], label = letter } end

local CAUSES = {
  [Game.HurtType.Drowning] = "You drowned",
  [Game.HurtType.Poison] = "The poison got you",
  [Game.HurtType.FoodAttack] = "That was no good food",
}

local SECONDS = {}
for i = 0, 99 do SECONDS[i] = tostring(i) end

local BattlePanel = {}

local screen, skills, countdown, passed, is_over
local size_x, size_y

-- Under the own role.
local ring

local function key_sign(n)
  for _, sign in ipairs(KEY_SIGNS) do
    if Game.BattleKeys.Get(sign[1]) == KeyUse.Skill1 + n - 1 then return sign end
  end
  return { label = "" }
end

-- Places count from the lower left corner of the layout, as those of the fingers.
local function skill_button(n)
  local x, y, radius = unpack(Joysticks.skills[n])
  local sign = key_sign(n)
  return {
    name = "skill" .. n, x = x, y = y,
    { image = "Round", width = 2 * radius, height = 2 * radius },
    { picture = "", width = 1.3 * radius, height = 1.3 * radius, name = "icon" .. n },
    { image = "Cover", width = 2 * radius, height = 2 * radius, name = "cover" .. n, fill = 0, rises = true },
    { image = "Pressed", width = 2 * radius, height = 2 * radius, name = "pressed" .. n, hidden = true },
    { label = "", size = 34, outlined = true, name = "seconds" .. n },
    { image = sign.image, label = sign.label, size = 18, outlined = sign.label and true, y = -radius + 4 },
  }
end

local function function_button()
  return {
    x = 920, y = 80,
    {
      image = "Pvp_Icon_Jump", name = "action", moves = "Art/Animation/UI/FuncButton.controller",
      { image = "Cover", width = 90, height = 90, name = "sprite_cover", fill = 0, rises = true },
      { label = "", size = 30, width = 60, outlined = true, name = "label_cd" },
      { label = "F", size = 18, outlined = true, y = -46 },
    },
  }
end

local function parts(has_stars)
  return {
    {
      x = -667, y = -375,
      { image = "Panel", x = 667, y = 715, width = 330, height = 56 },
      { label = "00:00", x = 667, y = 715, size = 34, width = 120, name = "clock" },
      { label = "", x = 780, y = 715, size = 24, width = 100, name = "alive" },
      { name = "stars", hidden = not has_stars,
        { image = "Star", x = 592, y = 716, width = 30, height = 30 },
        { image = "Star", x = 743, y = 716, width = 30, height = 30 },
        { label = "0", x = 555, y = 715, size = 34, width = 50, colour = "my.team", name = "own" },
        { label = "0", x = 780, y = 715, size = 34, width = 50, colour = "other.team", name = "others" },
      },
      { label = "", x = 667, y = 655, size = 26, outlined = true, name = "hint" },
      { label = "fps: 30", x = 14 + 40, y = 730, size = 16, width = 80, align = "left", alpha = 0.8, name = "fps" },
      { label = "66", x = 110 + 20, y = 730, size = 16, width = 40, align = "left", alpha = 0.8, name = "delay" },
      { image = "Dot", x = 100, y = 730, width = 10, height = 10, name = "delay_sign" },
      skill_button(1), skill_button(2), skill_button(3),
      function_button(),
    },
    { label = "", size = 120, y = 100, outlined = true, name = "count" },
    { name = "dead", hidden = true,
      { image = "Panel", width = 460, height = 170, y = 45 },
      { label = "", size = 30, y = 95, name = "cause" },
      { image = "Pvp_Icon_Countdown_Dead5", y = 25, name = "until_return" },
    },
  }
end

local function attach()
  size_x, size_y = Engine.Device.ScreenSize.X, Engine.Device.ScreenSize.Y
  Joysticks.attach { screen.icon1, screen.icon2, screen.icon3 }
  local ui = GameLogic.s_ui
  for n = 1, SKILLS do
    skills[n].joystick = ui["uiJoystick_Skill" .. n]
  end
end

local function hand_over()
  local ui = GameLogic.s_ui
  ui.uiBattle_LabelTime, ui.uiBattle_TimeUpdate = screen.clock, true
  ui.uiBattle_LabelFps, ui.uiBattle_LabelRtt, ui.uiBattle_SpriteRtt = screen.fps, screen.delay, screen.delay_sign
  ui.uiSpriteRtt_Normal, ui.uiSpriteRtt_Red = "Dot", "DotRed"
  ui.uiBattle_FpsRttUpdate = true
  Game.UIManager.sprite_countdown = screen.until_return
  screen.action.Owner:Add(Engine.Button)
  Game.UIManager.s_UIFuncBtnManager:AttachUI(screen.action.Owner)
  screen.action.Owner.Active = false
end

local function show_skill(skill)
  local joystick = skill.joystick
  local left = joystick.skill_RealCD
  if left ~= skill.left then
    skill.left = left
    skill.cover.FillAmount = left
  end
  local seconds = left > 0 and math.ceil(joystick.skill_SecondCD) or 0
  if seconds ~= skill.seconds then
    skill.seconds = seconds
    skill.label.Text = seconds > 0 and SECONDS[math.min(seconds, 99)] or ""
  end
  local works = joystick.skill_Enable and joystick.skill_CanUse
  if works ~= skill.works then
    skill.works = works
    skill.icon.Alpha = works and 1 or 0.3
  end
  local pressed = joystick.joystick_KeyDown
  if pressed ~= skill.is_pressed then
    skill.is_pressed = pressed
    skill.pressed.Active = pressed
  end
end

-- Before the battle begins it counts down, and then the word stays for a moment.
local function count_down()
  local left = GameLogic.s_match:GetPreFrame() - GameLogic.s_logicFrame
  if left > GameLogic.s_match.matchMeta.countdown_frame then return end
  local second = left > 0 and math.ceil(left / 15) or left > -12 and 0 or -1
  if second == countdown then return end
  countdown = second
  screen.count.Text = second > 0 and SECONDS[second] or second == 0 and "Go!" or ""
end

local function every_second()
  GameLogic.s_ui:UpdateBattleTime()
  if not screen.stars.Active then
    local alive = GameLogic.s_roles.AliveCount
    if alive ~= screen.alive_count then screen.alive_count, screen.alive.Text = alive, alive .. " left" end
    return
  end
  local mode = GameLogic.s_match.mode
  local own, others = mode.mainTeam.TotalStar, mode.enemyTeam.TotalStar
  if own ~= screen.own_count then screen.own_count, screen.own.Text = own, SECONDS[own] end
  if others ~= screen.others_count then screen.others_count, screen.others.Text = others, SECONDS[others] end
end

local function update(delta)
  if is_over then return end
  for n = 1, SKILLS do show_skill(skills[n]) end
  if countdown >= 0 then count_down() end
  passed = passed + delta
  if passed < 0.25 then return end
  passed = 0
  every_second()
  Hints.update()
  if size_x ~= Engine.Device.ScreenSize.X or size_y ~= Engine.Device.ScreenSize.Y then attach() end
end

local function show_death(body)
  local killer = GameLogic.s_roles.player.model.DeadAttacker
  screen.cause.Text = CAUSES[body.reason] or killer and killer.name .. " struck you down" or "You are down"
  screen.dead.Active = true
end

local function hide_death() screen.dead.Active = false end

-- The star leaves the head of whoever has brought it home.
local function commit_star(context)
  local role = GameLogic.s_roles:Get(context:GetValue("RoleID"))
  if role and role.view and role.view.animator then role.view.animator:PlayGfx_CommitStar() end
  if role and role:IsPlayer() then Hints.done("Carry") end
end

-- Follows a role, or another one that still stands.
local function watch(id)
  local roles = GameLogic.s_roles
  local role = id and roles:Get(id)
  for i = 0, roles.RoleCount - 1 do
    if role and role.model.Alive then break end
    role = roles:GetByIndex(i)
  end
  screen.watched = role.id
  if role.view and GameMain.s_cameraController then GameMain.s_cameraController:SetFollowTarget(role.view.GoHolder) end
end

-- Whoever is out may look on.
local function tell_rank(body)
  if body.rank then
    Hints.close()
    screen.menu = { title = ("Place %d of %d"):format(body.rank, GameLogic.s_roles.RoleCount), go_on = "Watch on", leave = screen.leave, again = screen.again }
    screen.back()
  end
  if body.rank or body.dead == screen.watched then watch(body.killer) end
end

local function stop() is_over = true end

--- Over a battle that is ready. The functions begin the next one, and leave.
function BattlePanel.open(kind, again, leave)
  countdown, passed, is_over = 99, 1, false
  screen = Screen.open("BattlePanel", parts(kind == "stars"))
  screen.again, screen.leave = again, leave
  screen.menu = { title = "Zorva", go_on = "Go on", leave = leave }
  screen.back = function() BattleMenu.open(screen.menu) end
  skills = {}
  for n = 1, SKILLS do
    skills[n] = { icon = screen["icon" .. n], cover = screen["cover" .. n], label = screen["seconds" .. n], pressed = screen["pressed" .. n].Owner }
  end
  attach()
  hand_over()
  Hints.open(kind, screen.hint)
  local view = GameLogic.s_roles.player.view
  ring = view and load("Prefab/Gfx/Character/EF_CH_Ring_Own.prefab"):Copy(view.GoView)
  Engine.Time.TargetFrameRate = Game.GameConst.fpsTarget_High
  GameMain.s_eventManager:AddEventListener(Event.RoleStarCommit, commit_star, false)
  Signals.on("update", update)
  Signals.on("QuitFight", stop)
  Signals.on("RoleReviveOpen", show_death)
  Signals.on("RoleReviveClose", hide_death)
  Signals.on("RoleDead", tell_rank)
end

function BattlePanel.close()
  if not screen then return end
  is_over = true
  GameMain.s_eventManager:RemoveEventListener(Event.RoleStarCommit, commit_star)
  Signals.off("update", update)
  Signals.off("QuitFight", stop)
  Signals.off("RoleReviveOpen", show_death)
  Signals.off("RoleReviveClose", hide_death)
  Signals.off("RoleDead", tell_rank)
  BattleMenu.close()
  Hints.close()
  if ring then ring:Destroy() end
  screen:close()
  screen, skills, ring = nil, nil, nil
end

return BattlePanel
