-- Functions that create common parts of skills.
local Pieces = {}

-- The following functions create filters, which select the targets of an effect.

--- Selects roles of other teams and neutral creatures.
function Pieces.enemies() return {{meta = "TagFilter", valid = {"enemy"}}} end

--- Selects only the caster, for actions whose `projectile` has `ranges`.
function Pieces.itself_in_range() return {{meta = "TagFilter", valid = {"self"}}} end

--- Selects the caster, for actions without a `projectile`. With a `projectile`, this would also select all other roles in range.
function Pieces.itself() return {{meta = "TargetFilter", valid = {"self"}}} end

-- The following functions create a `projectile`, which defines the area that an action hits.

--- A sector in front of the role. `range` is its radius, and `degrees` is its angle, which must be an even number.
function Pieces.fan(range, degrees)
  return {ranges = {{type = Game.RangeType.Fan, range = range, dir = degrees}}}
end

--- A circle around the role.
function Pieces.circle(range) return Pieces.fan(range, 360) end

-- The following functions create states and effects.

--- Slows a role down by a percentage.
function Pieces.slow(percent, frames)
  return {type = Game.EffectStateType.EffectAttributeState, attr = "AttrSpeedBonus", value = -percent, duration = frames, stateTags = {"slow"}}
end

--- Shakes the screens of the attacker and the target after a heavy hit. Despite its name, `onlySelf` adds the attacker's screen.
function Pieces.jolt(frame)
  return {
    type = Game.EffectType.VibrationEffect, frame = frame, vx = 0.08, vy = 0.08, shock = 45, duration = 3, onlySelf = true,
    filters = Pieces.enemies(),
  }
end

-- The following functions define how a skill is aimed, and what its aiming indicator looks like. If the player only taps the button, the
-- skill automatically aims at the nearest enemy within `reach`.
local Shape, Stick = Game.SkillOpShowType, Game.SkillOpJoystickType

local ANIMATIONS = {
  [Shape.Line] = Game.SkillOpAnimationType.Stripe1_2,
  [Shape.Circle] = Game.SkillOpAnimationType.Ring1_2,
  [Shape.Curve] = Game.SkillOpAnimationType.Ring1_2,
}

-- Returns the texture for an aiming indicator. Some shapes are animated with moving stripes or rings.
local function texture_of(shape)
  if not ANIMATIONS[shape] then return {texID = 1} end
  return {
    texID = 1, type_material = Game.SkillOpMaterialType.Animation, type_animation = ANIMATIONS[shape],
    anim_speed = 2, anim_delays = {0, 1}, anim_color = "FFFFFFA0",
  }
end

local function aim(shape, stick, reach)
  return {
    id = shape, type = stick, tex = {texture_of(shape)},
    lockingRange = reach, favorite = Game.ActionFavoriteType.NearestEnemy,
  }
end

--- Aims in a direction, for melee attacks. The indicator is a sector of 90 degrees. If the attack starts with a step forward, this fits a hit
--- of 140 degrees.
function Pieces.aim_fan(radius, reach)
  local op = aim(Shape.Fan, Stick.Dir, reach)
  op.radius = radius
  return op
end

--- Aims in a direction. The indicator is a strip with this width and length.
function Pieces.aim_line(width, length, reach)
  local op = aim(Shape.Line, Stick.Dir, reach)
  op.width, op.height = width, length
  return op
end

--- Aims in a direction. The indicator is a cone with an angle of 40 degrees.
function Pieces.aim_cone(length, reach)
  -- Despite its name, Shape.Rect displays a cone (see Aiming.lua). At 40 degrees, its width is 0.684 times its length.
  local op = aim(Shape.Rect, Stick.Dir, reach)
  op.width, op.height = length * 0.684, length
  return op
end

--- Aims at a position whose distance from the role is between `near` and `reach`. `radius` should match the area that the skill hits.
function Pieces.aim_place(radius, near, reach, shape)
  local op = aim(shape or Shape.Circle, Stick.Free, reach)
  op.radius, op.rangeMin, op.rangeMax = radius, near, reach
  -- Adds a second texture, for a ring that shows the range.
  op.bg_num, op.tex[2] = 1, {texID = 1}
  return op
end

--- Like aim_place, but for thrown objects. Also shows the trajectory, which reaches the height `top`.
function Pieces.aim_throw(radius, near, reach, top)
  local op = Pieces.aim_place(radius, near, reach, Shape.Curve)
  op.width, op.height, op.curve_h, op.fix, op.tex[3] = 10, reach, top, 20, {texID = 1}
  return op
end

--- For skills that affect the area around the role and aren't aimed.
function Pieces.aim_around(radius)
  local op = aim(Shape.Circle, Stick.Fix, 0)
  op.radius = radius
  return op
end

return Pieces
