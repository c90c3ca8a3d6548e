-- Chooses the role that the camera follows while an eliminated player watches the others.
--
-- These functions run several times per second and must not allocate memory, so they don't create tables, strings or closures.
local GameMain, GameLogic, RoleUtil = Game.GameMain, Game.GameLogic, Game.RoleUtil

-- Number of logic frames since its last fight action for which a role counts as fighting.
local FIGHT = 60

-- The camera's vertical field of view in degrees while some roles are far from the watched one. Wider than that of players, to show more of
-- the arena.
local FIELD_OF_VIEW = 21

-- The minimum number of updates, four per second, for which the camera stays on a living role.
local STAY = 10

-- The number of updates for which the camera stays after another role has been eliminated, so that the player can see it die.
local LINGER = 6

-- The camera zooms in when no living role is farther than this from the watched one.
local NEAR = 6

-- How much more exciting a role must be if it is farther than `FAR` from the watched one. Then the camera has to jump.
local JUMP, FAR = 10, 9

-- `watched` is the ID of the role that the camera follows, or nil if the player isn't watching others.
local Spectator = {}

local updates_left

local function fights(role)
  local state = role.model:GetFightState()
  return state and state.fightStateCounter < FIGHT
end

-- Returns how exciting a role is to watch: most if it fights, and more if it will probably die soon.
local function drama(role)
  return (fights(role) and 6 or 0) + (role.model.Hp * 3 < role.model.MaxHP and 8 or 0)
end

-- Returns how much there is to see around a role that meets enemies. Lone roles are dull.
local function action_around(role)
  local roles, value = GameLogic.s_roles, 0
  for i = 0, roles.RoleCount - 1 do
    local other = roles:GetByIndex(i)
    if other.model.Alive and RoleUtil.IsNotFriend(role, other) and RoleUtil.AreClose(role, other, 7) then
      value = value + 2 + drama(other)
    end
  end
  return value > 0 and value + drama(role) or 0
end

-- Returns whether a role is farther than `distance` from the watched one, if that is still alive.
local function is_far(role, distance)
  local watched = Spectator.watched and GameLogic.s_roles:Get(Spectator.watched)
  return watched and watched.model.Life > 0 and not RoleUtil.AreClose(role, watched, distance)
end

-- Returns how much a player who only watches wants to see a role. Teammates come first. Roles in holes are invisible. The watched role has
-- a lead, so that the camera doesn't jump back and forth, but only a small one while it is alone.
local function interest(role, killer)
  local model = role.model
  if model.Life <= 0 then return 0 end
  local action = model.Alive and action_around(role) or 0
  return 1 + (role:IsTeammate() and 200 or 0) + (model:HasState(Game.StateType.Hole) and 0 or 100) + action
    + (role.id == killer and 2 or 0) + (role.id == Spectator.watched and (action > 0 and 10 or 1) or 0) + (is_far(role, FAR) and 0 or JUMP)
end

--- Makes the camera follow the most interesting role. `killer` is the ID of the role that has killed the previous one, if any.
function Spectator.follow(killer)
  local roles, watched, best = GameLogic.s_roles, nil, -1
  for i = 0, roles.RoleCount - 1 do
    local role = roles:GetByIndex(i)
    local value = interest(role, killer)
    if value > best then watched, best = role, value end
  end
  if watched.id == Spectator.watched then return end
  Spectator.watched, updates_left = watched.id, STAY
  if watched.view and GameMain.s_cameraController then GameMain.s_cameraController:ChangeFollowTarget(watched.view.GoHolder) end
end

-- Zooms in when all living roles are close together.
local function zoom()
  local camera, roles = GameMain.s_cameraController, GameLogic.s_roles
  if not camera then return end
  camera.finalFov = camera.baseFov
  for i = 0, roles.RoleCount - 1 do
    local role = roles:GetByIndex(i)
    if role.model.Alive and is_far(role, NEAR) then camera.finalFov = FIELD_OF_VIEW end
  end
end

--- Looks for a more interesting role. The battle panel calls this four times per second.
function Spectator.update()
  if not Spectator.watched then return end
  updates_left = updates_left - 1
  -- A role in a hole is invisible, and travels through the ground.
  if updates_left <= 0 or GameLogic.s_roles:Get(Spectator.watched).model:HasState(Game.StateType.Hole) then Spectator.follow() end
  zoom()
end

--- Keeps the camera on the watched role for a moment. Call this when another role has been eliminated.
function Spectator.linger()
  if Spectator.watched then updates_left = math.max(updates_left, LINGER) end
end

return Spectator
