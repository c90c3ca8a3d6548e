-- The test game's own version of Pieces.lua. The real game's version explains these functions.
local Shape, Stick = Game.SkillOpShowType, Game.SkillOpJoystickType

local Pieces = {}

function Pieces.enemies() return {{meta = "TagFilter", valid = {"enemy"}}} end
function Pieces.itself_in_range() return {{meta = "TagFilter", valid = {"self"}}} end
function Pieces.itself() return {{meta = "TargetFilter", valid = {"self"}}} end

function Pieces.fan(range, degrees) return {ranges = {{type = Game.RangeType.Fan, range = range, dir = degrees}}} end
function Pieces.circle(range) return Pieces.fan(range, 360) end

function Pieces.slow(percent, frames)
  return {type = Game.EffectStateType.EffectAttributeState, attr = "AttrSpeedBonus", value = -percent, duration = frames, stateTags = {"slow"}}
end

function Pieces.jolt(frame)
  return {type = Game.EffectType.VibrationEffect, frame = frame, vx = 0.08, vy = 0.08, shock = 45, duration = 3, onlySelf = true, filters = Pieces.enemies()}
end

local ANIMATIONS = {
  [Shape.Line] = Game.SkillOpAnimationType.Stripe1_2, [Shape.Circle] = Game.SkillOpAnimationType.Ring1_2, [Shape.Curve] = Game.SkillOpAnimationType.Ring1_2,
}

local function aim(shape, stick, reach, more)
  local texture = {texID = 1}
  if ANIMATIONS[shape] then
    texture.type_material, texture.type_animation = Game.SkillOpMaterialType.Animation, ANIMATIONS[shape]
    texture.anim_speed, texture.anim_delays, texture.anim_color = 2, {0, 1}, "FFFFFFA0"
  end
  local op = {id = shape, type = stick, tex = {texture}, lockingRange = reach, favorite = Game.ActionFavoriteType.NearestEnemy}
  for key, value in pairs(more) do op[key] = value end
  return op
end

function Pieces.aim_fan(radius, reach) return aim(Shape.Fan, Stick.Dir, reach, {radius = radius}) end
function Pieces.aim_line(width, length, reach) return aim(Shape.Line, Stick.Dir, reach, {width = width, height = length}) end
function Pieces.aim_cone(length, reach) return aim(Shape.Rect, Stick.Dir, reach, {width = length * 0.684, height = length}) end
function Pieces.aim_around(radius) return aim(Shape.Circle, Stick.Fix, 0, {radius = radius}) end

function Pieces.aim_place(radius, near, reach, shape)
  local op = aim(shape or Shape.Circle, Stick.Free, reach, {radius = radius, rangeMin = near, rangeMax = reach, bg_num = 1})
  op.tex[2] = {texID = 1}
  return op
end

function Pieces.aim_throw(radius, near, reach, top)
  local op = Pieces.aim_place(radius, near, reach, Shape.Curve)
  op.width, op.height, op.curve_h, op.fix, op.tex[3] = 10, reach, top, 20, {texID = 1}
  return op
end

return Pieces
