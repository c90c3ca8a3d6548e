-- What the player sees over a battle: clock, stars, skills, what to do next, and who struck him down.
--
-- Whatever runs in every picture reads and writes only numbers of objects that it has at hand: that makes no garbage.
local Signals = require "Signals"
local BattleMenu = require "UI.BattleMenu"
local Hints = require "UI.Hints"
local Screen = require "UI.Screen"
local SkillButtons = require "UI.SkillButtons"
local Sounds = require "Sounds"

local Engine, GameMain, GameLogic = Zorva.Engine, Game.GameMain, Game.GameLogic
local Event = Game.EventMessageType
local load = Game.GameUtil.InstantiateFromResourcesPath

local CAUSES = {
  [Game.HurtType.Drowning] = "You drowned",
  [Game.HurtType.Poison] = "The poison got you",
  [Game.HurtType.FoodAttack] = "That was no good food",
}

local SECONDS = {}
for i = 0, 99 do SECONDS[i] = tostring(i) end

local ABOVE_ALL = 1000

-- Seconds in which whoever is out sees himself fall.
local FALL = 1.2

local BattlePanel = {}

local screen, countdown, passed, is_over, fall

-- Under the own role.
local ring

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
  -- Places count from the lower left corner of the layout, and each group keeps to its side of the window.
  return {
    { at = "top", x = -667, y = -750,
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
    },
    { at = "top left", y = -750,
      { label = "fps: 30", x = 14 + 40, y = 730, size = 16, width = 80, align = "left", alpha = 0.8, name = "fps" },
      { label = "66", x = 110 + 20, y = 730, size = 16, width = 40, align = "left", alpha = 0.8, name = "delay" },
      { image = "Dot", x = 100, y = 730, width = 10, height = 10, name = "delay_sign" },
    },
    { at = "bottom right", x = -1334, name = "hands", SkillButtons.parts(), function_button() },
    { label = "", size = 120, y = 185, outlined = true, name = "count" },
    { name = "dead", hidden = true,
      { image = "Panel", width = 460, height = 170, y = 45 },
      { label = "", size = 30, y = 95, name = "cause" },
      { image = "Pvp_Icon_Countdown_Dead5", y = 25, name = "until_return" },
    },
  }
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

-- Before the battle begins it counts down, and then the word stays for a moment.
local function count_down()
  local left = GameLogic.s_match:GetPreFrame() - GameLogic.s_logicFrame
  if left > GameLogic.s_match.matchMeta.countdown_frame then return end
  local second = left > 0 and math.ceil(left / 15) or left > -12 and 0 or -1
  if second == countdown then return end
  countdown = second
  screen.count.Text = second > 0 and SECONDS[second] or second == 0 and "Go!" or ""
  if second >= 0 then Sounds.play(second > 0 and "Count" or "Go") end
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
local function look_on(delta)
  fall = fall - delta
  if fall > 0 then return end
  fall = nil
  screen.back()
  watch(screen.killer)
end

local function update(delta)
  if is_over then return end
  if fall then look_on(delta) end
  if countdown >= 0 then count_down() end
  passed = passed + delta
  if passed < 0.25 then return end
  passed = 0
  every_second()
  Hints.update()
end

local function cause_of(reason)
  local killer = GameLogic.s_roles.player.model.DeadAttacker
  return CAUSES[reason] or killer and killer.name .. " struck you down" or "You are down"
end

local function show_death(body)
  screen.cause.Text = cause_of(body.reason)
  screen.dead.Active = true
end

local function hide_death() screen.dead.Active = false end

-- The star leaves the head of whoever has brought it home.
local function commit_star(context)
  local role = GameLogic.s_roles:Get(context:GetValue("RoleID"))
  if role and role.view and role.view.animator then role.view.animator:PlayGfx_CommitStar() end
  if role and role:IsPlayer() then Hints.done("Carry") end
end

local function tell_rank(body)
  if body.rank then
    Hints.close()
    screen.hands.Active = false
    screen.menu = {
      title = ("Place %d of %d"):format(body.rank, GameLogic.s_roles.RoleCount), text = cause_of(body.reason),
      go_on = "Watch on", leave = screen.leave, again = screen.again,
    }
    fall, screen.killer = FALL, body.killer
  elseif body.dead == screen.watched then
    watch(body.killer)
  end
end

-- By now the joysticks know what is pressed, so the buttons answer in the same picture.
local function late_update()
  if not is_over then SkillButtons.update() end
end

-- A class that scripts meet for the first time holds up the picture. So they meet here what a death and a star at home bring.
local function get_to_know()
  local player, told = GameLogic.s_roles.player, Game.GameUtil.s_mapStrInt
  return player.model, player.view and player.view.animator, told.listKeys, told.listInts
end

local LISTENERS = {
  update = update,
  lateUpdate = late_update,
  QuitFight = function() is_over = true end,
  RoleReviveOpen = show_death,
  RoleReviveClose = hide_death,
  RoleDead = tell_rank,
  ReconnectFinish = function() GameLogic.s_ui:AfterReconnect() end,
}

--- Over a battle that is ready. The functions begin the next one, and leave.
function BattlePanel.open(kind, again, leave)
  countdown, passed, is_over, fall = 99, 1, false, nil
  screen = Screen.open("BattlePanel", parts(kind == "stars"))
  screen.again, screen.leave = again, leave
  screen.menu = { title = "Zorva", go_on = "Go on", leave = leave }
  screen.back = function() BattleMenu.open(screen.menu) end
  SkillButtons.attach(screen)
  hand_over()
  get_to_know()
  Hints.open(kind, screen.hint)
  local view = GameLogic.s_roles.player.view
  ring = view and load("Prefab/Gfx/Character/EF_CH_Ring_Own.prefab"):Copy(view.GoView)
  -- Whoever stands in front must not cover how much life is left.
  if view and view.ui then view.ui:SetSibling(ABOVE_ALL) end
  Engine.Time.TargetFrameRate = Game.GameConst.fpsTarget_High
  GameMain.s_eventManager:AddEventListener(Event.RoleStarCommit, commit_star, false)
  for name, listener in pairs(LISTENERS) do Signals.on(name, listener) end
end

function BattlePanel.close()
  if not screen then return end
  is_over = true
  GameMain.s_eventManager:RemoveEventListener(Event.RoleStarCommit, commit_star)
  for name, listener in pairs(LISTENERS) do Signals.off(name, listener) end
  BattleMenu.close()
  Hints.close()
  if ring then ring:Destroy() end
  screen:close()
  screen, ring = nil, nil
end

return BattlePanel
