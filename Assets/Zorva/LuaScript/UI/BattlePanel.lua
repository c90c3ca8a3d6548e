-- The HUD of a battle: clock, score, skill buttons, hints and the death panel.
--
-- Functions that run in every rendered frame must not allocate memory, so they don't create tables, strings or closures.
local Signals = require "Signals"
local BattleMenu = require "UI.BattleMenu"
local Deaths = require "UI.Deaths"
local Hints = require "UI.Hints"
local Joysticks = require "UI.Joysticks"
local Screen = require "UI.Screen"
local SkillButtons = require "UI.SkillButtons"
local Sounds = require "Sounds"
local Spectator = require "UI.Spectator"

local Engine, GameMain, GameLogic = Zorva.Engine, Game.GameMain, Game.GameLogic
local Event, Vector3 = Game.EventMessageType, System.Numerics.Vector3
local load = Game.GameUtil.InstantiateFromResourcesPath

local SECONDS = {}
for i = 0, 99 do SECONDS[i] = tostring(i) end

-- Duration of the countdown before an offline battle, in seconds.
local LOOK_AROUND = 3

local ABOVE_ALL = 1000

local SWELLING = "Art/Animation/UI/Score.controller"

-- Seconds for which the camera stays on an eliminated role, so that the player can see it die.
local FALL = 1.2

-- Number of updates, four per second, for which the elimination of another role is displayed.
local NEWS = 14

-- Seconds for which the menu ignores input after it has opened because of the player's elimination.
local DELAY = 0.8

local BattlePanel = {}

local screen, countdown, passed, is_over, fall, news_left

-- The function that starts the battle after the countdown, and the remaining seconds.
local begin, begins_in

-- The text for each possible score, such as "5/9" for five stars.
local scores

-- Markers of the player's role: a ring below it, and an arrow above it until the battle starts.
local ring, arrow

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

local function parts(has_stars, goal)
  -- Parts inside a group with `at` use the coordinates of a 1334 x 750 layout. The group's own x and y move the origin to the lower left
  -- corner of that layout.
  return {
    { at = "top", x = -667, y = -750,
      { image = "Panel", x = 667, y = 715, width = has_stars and 420 or 330, height = 56 },
      { label = "00:00", x = 667, y = 715, size = 34, width = 120, name = "clock" },
      { label = "", x = 780, y = 715, size = 24, width = 100, name = "alive" },
      { name = "stars", hidden = not has_stars,
        { image = "Star", x = 587, y = 716, width = 30, height = 30 },
        { image = "Star", x = 748, y = 716, width = 30, height = 30 },
        { label = "", x = 520, y = 715, size = 34, width = 64, shrinks = true, colour = "my.team", name = "own", moves = SWELLING },
        { label = "", x = 814, y = 715, size = 34, width = 64, shrinks = true, colour = "other.team", name = "others", moves = SWELLING },
      },
      { label = "", x = 667, y = 655, size = 26, outlined = true, name = "hint", hidden = true },
      { label = "", x = 667, y = 620, size = 26, outlined = true, name = "news" },
    },
    { at = "top left", y = -750, name = "pace", hidden = GameLogic.s_standAlone or GameLogic.s_replayEnable,
      { label = "", x = 14 + 40, y = 730, size = 16, width = 80, align = "left", outlined = true, name = "fps" },
      { hidden = GameLogic.s_replayEnable,
        { label = "", x = 110 + 20, y = 730, size = 16, width = 40, align = "left", outlined = true, name = "delay" },
        { image = "Dot", x = 100, y = 730, width = 10, height = 10, name = "delay_sign" },
      },
    },
    { at = "bottom right", x = -1334, name = "hands", SkillButtons.parts(), function_button() },
    { label = "", size = 120, y = -190, outlined = true, name = "count" },
    { label = goal, size = 34, y = 270, outlined = true, name = "goal" },
    { name = "way_home", hidden = true,
      { image = "Disc", width = 66, height = 66 },
      { image = "Disc", width = 58, height = 58, colour = "my.team" },
      { image = "Star", width = 38, height = 38 },
      { image = "Disc", width = 22, height = 22, x = 47, colour = "my.team" },
      { image = "Disc", width = 14, height = 14, x = 67, colour = "my.team" },
    },
    -- The death panel. It is in the upper half of the screen, so that it doesn't hide the player's role.
    { name = "dead", hidden = true,
      { image = "Panel", width = 460, height = 140, y = 225 },
      { label = "", size = 30, y = 270, width = 440, shrinks = true, name = "cause" },
      { label = "", size = 64, y = 210, name = "until_return" },
    },
  }
end

local function hand_over()
  local ui = GameLogic.s_ui
  ui.uiBattle_LabelTime, ui.uiBattle_TimeUpdate = screen.clock, true
  ui.uiBattle_LabelFps, ui.uiBattle_LabelRtt, ui.uiBattle_SpriteRtt = screen.fps, screen.delay, screen.delay_sign
  ui.uiSpriteRtt_Normal, ui.uiSpriteRtt_Red = "Dot", "DotRed"
  ui.uiBattle_FpsRttUpdate = true
  screen.action.Owner:Add(Engine.Button)
  Game.UIManager.s_UIFuncBtnManager:AttachUI(screen.action.Owner)
  screen.action.Owner.Active = false
end

-- Updates the countdown, and starts an offline battle when it ends. Returns the number to display: 0 for "Go!", or -1 for nothing.
local function second_left(delta)
  if begins_in then
    -- Limits `delta`, because a long first rendered frame would shorten the countdown.
    begins_in = begins_in - math.min(delta, 0.1)
    if begins_in > 0 then return math.ceil(begins_in) end
    begins_in = nil
    begin()
  end
  local left = GameLogic.s_match:GetPreFrame() - GameLogic.s_logicFrame
  if left > GameLogic.s_match.matchMeta.countdown_frame then return countdown end
  return left > 0 and math.ceil(left / 15) or left > -12 and 0 or -1
end

-- The hint is hidden during the countdown, which displays the goal instead, and while the death panel covers it.
local function show_hint() screen.hint.Owner.Active = countdown < 0 and not screen.dead.Active end

local function count_down(delta)
  local second = second_left(delta)
  if second == countdown then return end
  countdown = second
  screen.count.Text = second > 0 and SECONDS[second] or second == 0 and "Go!" or ""
  if second >= 0 then Sounds.play(second > 0 and "Count" or "Go") end
  screen.goal.Owner.Active = second >= 0 and not GameLogic.s_replayEnable
  show_hint()
  if arrow and second <= 0 then
    arrow:Destroy()
    arrow = nil
  end
end

-- Displays the number of seconds until the player's role respawns.
local function show_wait()
  local left = GameLogic.s_match.matchMeta.revive_frame - (GameLogic.s_logicFrame - screen.died)
  screen.until_return.Text = SECONDS[math.max(math.ceil(left / 15), 0)] or ""
end

-- Displays the elimination of another role, because the camera may be elsewhere.
local function show_news(role) screen.news.Text, news_left = Deaths.describe(role), NEWS end

local function hide_old_news()
  news_left = news_left - 1
  if news_left == 0 then screen.news.Text = "" end
end

local function every_second()
  GameLogic.s_ui:UpdateBattleTime()
  if screen.dead.Active then show_wait() end
  if not fall then Spectator.update() end
  if not screen.stars.Active then
    local alive = GameLogic.s_roles.AliveCount
    if alive ~= screen.alive_count then screen.alive_count, screen.alive.Text = alive, alive .. " left" end
    return
  end
  local mode = GameLogic.s_match.mode
  local own, others = mode.mainTeam.TotalStar, mode.enemyTeam.TotalStar
  if own ~= screen.own_count then screen.own_count, screen.own.Text = own, scores[own] end
  if others ~= screen.others_count then screen.others_count, screen.others.Text = others, scores[others] end
  local carries = GameLogic.s_roles.player.model.EnableStarSkill
  if carries ~= screen.carries then screen.carries, screen.way_home.Active = carries, carries end
end

-- Ends the wait after an elimination, and lets the camera follow another role.
local function look_on()
  fall = nil
  Spectator.follow(screen.killer)
end

-- Waits a moment after an elimination. If it was the player's, the menu opens then. It would pause replays, so they continue without it.
local function see_death(delta)
  fall = fall - delta
  if fall > 0 then return end
  local is_out = not Spectator.watched
  look_on()
  if is_out and not GameLogic.s_replayEnable then BattleMenu.open(screen.menu, DELAY) end
end

local function update(delta)
  if is_over then return end
  if Engine.Controls.WentDown(Engine.Key.F3) then screen.pace.Active = not screen.pace.Active end
  if fall then see_death(delta) end
  if countdown >= 0 then count_down(delta) end
  passed = passed + delta
  if passed < 0.25 then return end
  passed = 0
  every_second()
  hide_old_news()
  Hints.update()
end

local function show_death()
  screen.cause.Text, screen.died = Deaths.describe(GameLogic.s_roles.player), GameLogic.s_logicFrame
  show_wait()
  screen.dead.Active = true
  show_hint()
end

local function hide_death()
  screen.dead.Active = false
  show_hint()
end

-- Called when a role has delivered its star. Removes the star above the role's head and animates the score.
local function commit_star(context)
  local role = GameLogic.s_roles:Get(context:GetValue("RoleID"))
  if role.view and role.view.animator then role.view.animator:PlayGfx_CommitStar() end
  screen[role:IsTeammate() and "own" or "others"].Owner:Get(Engine.Animator):Play("Swell", 0, 0)
  passed = 1
  if not role:IsPlayer() then return end
  if role.view then role.view.ui:EndTip() end
  Hints.done("Carry")
  -- Hints.update doesn't run in every frame, so it can miss a full star that is delivered immediately.
  Hints.done("Collect")
end

-- Called when the player has lost the last life, and then for each role that is eliminated later.
local function tell_elimination(body)
  if body.dead == GameLogic.s_roles.playerId then
    Hints.close()
    screen.hands.Active = false
    if not GameLogic.s_replayEnable then
      screen.menu = {
        title = body.rank and ("Place %d of %d"):format(body.rank, GameLogic.s_roles.RoleCount) or "You're out", text = Deaths.describe(GameLogic.s_roles.player),
        go_on = "Keep watching", leave = screen.leave, again = screen.again,
      }
    end
  else
    show_news(GameLogic.s_roles:Get(body.dead))
    if body.dead ~= Spectator.watched then return Spectator.linger() end
  end
  fall, screen.killer = FALL, body.killer
end

-- Runs after the joysticks have been updated, so that the buttons react in the same rendered frame.
local function late_update()
  if not is_over then SkillButtons.update() end
end

-- Loads the .NET classes that scripts need when a role dies or delivers a star. Otherwise, their first use would make the game stutter.
local function get_to_know()
  local player, told = GameLogic.s_roles.player, Game.GameUtil.s_mapStrInt
  return player.model:GetFightStateRaw().fightStateCounter, player.view and player.view.animator, told.listKeys, told.listInts
end

-- Pauses offline battles and replays when the window is minimised.
local function pause()
  if (GameLogic.s_standAlone or GameLogic.s_replayEnable) and not is_over then screen.back() end
end

-- Completes the "Win" hint when the player has killed another player or a bot. Not called for killed creatures.
local function praise_kill(body)
  if body.RoleID == GameLogic.s_roles.playerId then Hints.done "Win" end
end

-- Called when the battle is decided. If the player is still aiming, the last image of the battle must not show the aiming indicator.
local function stop()
  -- The last image must show the survivor, even if the camera was still on another role that had just died.
  if Spectator.watched then Spectator.follow() end
  every_second()
  -- If two roles die shortly after each other, the player can't have read about the first one. The results then show both.
  Deaths.unread = news_left > NEWS - 6 and screen.news.Text .. ", " or ""
  screen.news.Text, screen.way_home.Active = "", false
  is_over = true
  BattleMenu.close()
  Joysticks.release()
end

local LISTENERS = {
  update = update,
  pause = pause,
  lateUpdate = late_update,
  QuitFight = stop,
  RoleReviveOpen = show_death,
  RoleReviveClose = hide_death,
  RoleDead = tell_elimination,
  C2L_RoleKillComplete = praise_kill,
  ReconnectFinish = function() GameLogic.s_ui:AfterReconnect() end,
}

local function goal_of(kind)
  return kind == "stars" and ("Carry %d full stars into the blue light to win"):format(Game.RoleModel.s_StarWinCount) or "The last one standing wins"
end

-- Sets up the indicator that points to the player's base while the base is off-screen. It must not cover the hint and the skill buttons.
local function show_way(sign)
  sign.top, sign.corner = 178, System.Numerics.Vector2(380, 305)
  local team = GameLogic.s_roles.player.model.TeamID
  for _, home in pairs(GameMain.s_gameConfig.listVictories) do
    if home.vc.teamID == team then sign.place = Vector3(home.x:toFloat(), 0, home.z:toFloat()) end
  end
end

--- Opens the HUD of a loaded battle. The battle menu calls `again` to start the next battle, and `leave` to return to the main menu.
function BattlePanel.open(kind, again, leave)
  countdown, passed, is_over, fall, news_left, begins_in, Spectator.watched = 99, 1, false, nil, 0, nil, nil
  scores = {}
  for i = 0, 99 do scores[i] = ("%d/%d"):format(i, Game.RoleModel.s_StarWinCount) end
  screen = Screen.open("BattlePanel", parts(kind == "stars", goal_of(kind)))
  if kind == "stars" then show_way(screen.way_home:Add(Game.EdgeSign)) end
  screen.again, screen.leave = again, leave
  screen.menu = { title = "Zorva", go_on = "Continue", leave = leave }
  screen.back = function()
    -- Otherwise, the menu would open again when the wait is over.
    if fall then look_on() end
    BattleMenu.open(screen.menu)
  end
  SkillButtons.attach(screen)
  hand_over()
  get_to_know()
  if GameLogic.s_replayEnable then
    screen.hands.Active = false
    screen.hint.Text = GameLogic.s_lockstep.replayManager.HasOtherTables and "Replay from another version of the game. It may differ from the battle."
      or "Replay. Press Escape to pause."
  else
    Hints.open(kind, screen.hint)
  end
  local view = GameLogic.s_roles.player.view
  ring = view and load("Prefab/Gfx/Character/EF_CH_Ring_Own.prefab"):Copy(view.GoGround)
  arrow = view and load("Prefab/Gfx/Character/EF_CH_Arrow_Own.prefab"):Copy(view.GoView)
  -- Draws the HP bar of the player's role in front of all others.
  if view and view.ui then view.ui:SetSibling(ABOVE_ALL) end
  Engine.Time.TargetFrameRate = Game.GameConst.fpsTarget_High
  GameMain.s_eventManager:AddEventListener(Event.RoleStarCommit, commit_star, false)
  for name, listener in pairs(LISTENERS) do Signals.on(name, listener) end
  -- The window may have been minimised while the battle was loading.
  if Engine.EngineLoop.Current.IsPaused then pause() end
end

--- Starts the countdown before an offline battle, and calls `run` when it reaches 0.
function BattlePanel.count_in(run) begin, begins_in = run, LOOK_AROUND end

function BattlePanel.close()
  if not screen then return end
  is_over = true
  GameMain.s_eventManager:RemoveEventListener(Event.RoleStarCommit, commit_star)
  for name, listener in pairs(LISTENERS) do Signals.off(name, listener) end
  BattleMenu.close()
  Hints.close()
  if ring then ring:Destroy() end
  if arrow then arrow:Destroy() end
  screen:close()
  screen, ring, arrow = nil, nil, nil
end

return BattlePanel
