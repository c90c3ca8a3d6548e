-- Pieces that skills are made of. Each call gives a table of its own.
local Pieces = {}

-- Whom an effect applies to.

--- Members of other teams, and creatures.
function Pieces.enemies() return {{meta = "TagFilter", valid = {"enemy"}}} end

--- The role itself, in an action that has a range: the range must reach it.
function Pieces.itself_in_range() return {{meta = "TagFilter", valid = {"self"}}} end

--- The role itself, in an action without a range.
function Pieces.itself() return {{meta = "TargetFilter", valid = {"self"}}} end

-- Where an action hits.

--- Up to this far, over so many degrees in front of the role (an even number).
function Pieces.fan(range, degrees)
  return {ranges = {{type = Game.RangeType.Fan, range = range, dir = degrees}}}
end

--- All around the role.
function Pieces.circle(range) return Pieces.fan(range, 360) end

-- What stays with a role for a while.

--- It runs slower by so many percent.
function Pieces.slow(percent, frames)
  return {type = Game.EffectStateType.EffectAttributeState, attr = "AttrSpeedBonus", value = -percent, duration = frames}
end

--- A heavy blow shakes the picture of whoever lands it and whoever takes it.
function Pieces.jolt(frame)
  return {
    type = Game.EffectType.VibrationEffect, frame = frame, vx = 0.08, vy = 0.08, shock = 45, duration = 3, onlySelf = true,
    filters = Pieces.enemies(),
  }
end

-- What the player sees on the ground while aiming. After a mere tap the role aims by itself, at the nearest enemy up to
-- `reach` away.
local Shape, Stick = Game.SkillOpShowType, Game.SkillOpJoystickType

local BANDS = {
  [Shape.Line] = Game.SkillOpAnimationType.Stripe1_2,
  [Shape.Circle] = Game.SkillOpAnimationType.Ring1_2,
  [Shape.Curve] = Game.SkillOpAnimationType.Ring1_2,
}

-- Bands of light run over some shapes, one after the other.
local function texture_of(shape)
  if not BANDS[shape] then return {texID = 1} end
  return {
    texID = 1, type_material = Game.SkillOpMaterialType.Animation, type_animation = BANDS[shape],
    anim_speed = 2, anim_delays = {0, 1}, anim_color = "FFFFFFA0",
  }
end

local function aim(shape, stick, reach)
  return {
    id = shape, type = stick, tex = {texture_of(shape)},
    lockingRange = reach, favorite = Game.ActionFavoriteType.NearestEnemy,
  }
end

--- In a direction, at what is close.
function Pieces.aim_fan(radius, reach)
  local op = aim(Shape.Fan, Stick.Dir, reach)
  op.radius = radius
  return op
end

--- In a direction, along a path.
function Pieces.aim_line(width, length, reach)
  local op = aim(Shape.Line, Stick.Dir, reach)
  op.width, op.height = width, length
  return op
end

--- In a direction, at what is less than twenty degrees beside it.
function Pieces.aim_cone(length, reach)
  local op = aim(Shape.Rect, Stick.Dir, reach)
  op.width, op.height = length * 0.684, length
  return op
end

--- At a place that is at least `near` and at most `reach` away. The radius is what will be hit there.
function Pieces.aim_place(radius, near, reach, shape)
  local op = aim(shape or Shape.Circle, Stick.Free, reach)
  op.radius, op.rangeMin, op.rangeMax = radius, near, reach
  -- One more ring shows how far it reaches, with a texture of its own.
  op.bg_num, op.tex[2] = 1, {texID = 1}
  return op
end

--- The same for what is thrown there: it also shows how it flies, up to `top` high.
function Pieces.aim_throw(radius, near, reach, top)
  local op = Pieces.aim_place(radius, near, reach, Shape.Curve)
  op.width, op.height, op.curve_h, op.fix, op.tex[3] = 10, reach, top, 20, {texID = 1}
  return op
end

--- There is nothing to aim at: the skill works around the role.
function Pieces.aim_around(radius)
  local op = aim(Shape.Circle, Stick.Fix, 0)
  op.radius = radius
  return op
end

return Pieces
