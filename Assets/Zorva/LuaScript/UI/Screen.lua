-- Builds screens from tables:
--
--   local screen = Screen.open("Shop", {
--     { label = "Shop", size = 64, at = "top", y = -60 },
--     { image = "Panel", width = 400, height = 300, name = "card",
--       { label = "Inside the card", at = "top left", x = 20, y = -20 } },
--     { button = "Back", at = "bottom left", x = 40, y = 40, click = function() ... end },
--   })
--   screen.card.Alpha = 0.5 -- a part with a name is reached by it
--   screen:close()
--
-- A part shows a label (its text), an image (its name in the atlas) or a button (its text), and holds the parts in its
-- list. "at" names a side or corner of what is around it, or nothing for the middle; x leads from there to the right
-- and y upwards. A colour is a name of the game's colour table, or RRGGBB and perhaps AA.

local Engine = Zorva.Engine
local Vector2, Vector3 = System.Numerics.Vector2, System.Numerics.Vector3
local load = Game.GameUtil.InstantiateFromResourcesPath

local colours = load("Art/Game.colours")
local atlas = load("Art/UI/Common.atlas")

local WORDS = {}
for word in ("label image button name at x y width height size colour alpha outlined fill align depth click"):gmatch("%a+") do
  WORDS[word] = true
end

local SIDES = { left = { -1, 0 }, right = { 1, 0 }, top = { 0, 1 }, bottom = { 0, -1 } }

local ALIGNS = { left = Engine.TextAlign.Left, center = Engine.TextAlign.Center, right = Engine.TextAlign.Right }

local function colour(text)
  local known, found = colours:TryFind(text)
  return known and found or Engine.Color.Parse(text)
end

local function place(object, part)
  local x, y = part.x or 0, part.y or 0
  if not part.at then
    object.Transform.LocalPosition = Vector3(x, y, 0)
    return
  end
  local anchor = object:Add(Engine.Anchor)
  local across, up = 0, 0
  for word in part.at:gmatch("%a+") do
    local side = SIDES[word] or error("there is no side '" .. word .. "'")
    across, up = across + side[1], up + side[2]
  end
  anchor.Side, anchor.Offset = Vector2(across, up), Vector2(x, y)
end

local function add_label(object, text, size)
  local label = object:Add(Engine.Label)
  label.Text, label.FontSize = text, size or 28
  label:Fit()
  return label
end

local function add_image(object, name)
  local sprite = object:Add(Engine.Sprite)
  sprite.Atlas, sprite.SpriteName = atlas, name
  local picture = sprite.Entry or error("the atlas has no picture '" .. name .. "'")
  sprite.Width, sprite.Height = picture.Width, picture.Height
  return sprite
end

local function build(screen, parent, part)
  for word in pairs(part) do
    if type(word) == "string" and not WORDS[word] then error("a part has no '" .. word .. "'") end
  end
  local object = Engine.SceneObject(part.name or part.label or part.image or part.button or "group", parent)
  place(object, part)

  local widget, named
  if part.label then
    widget = add_label(object, part.label, part.size)
  elseif part.image then
    widget = add_image(object, part.image)
  elseif part.button then
    widget = add_image(object, "Button")
    named = object:Add(Engine.Button)
    if part.click then named.Clicked:Add(part.click) end
    -- The middle of the button's face lies above that of the whole picture.
    local text = Engine.SceneObject("text", object)
    text.Transform.LocalPosition = Vector3(0, 4, 0)
    widget.Width = math.max(widget.Width, add_label(text, part.button, part.size).Width + 60)
  end

  if widget then
    widget.Width, widget.Height = part.width or widget.Width, part.height or widget.Height
    widget.Depth = part.depth or 0
    if part.colour or part.button then widget.Color = colour(part.colour or "button") end
    if part.alpha then widget.Alpha = part.alpha end
    if part.outlined then widget.Outlined = true end
    if part.align then widget.Align = ALIGNS[part.align] or error("there is no align '" .. part.align .. "'") end
    if part.fill then widget.FillAmount = part.fill end
  end
  if part.name then
    if screen[part.name] then error("the name '" .. part.name .. "' is taken") end
    screen[part.name] = named or widget or object
  end
  for _, inner in ipairs(part) do build(screen, object, inner) end
end

local Screen = {}
Screen.__index = Screen

-- A screen of greater depth lies in front of the others.
function Screen.open(name, parts, depth)
  if #parts == 0 then error("a screen is a list of parts: { { label = 'Hello' } }", 2) end
  local screen = setmetatable({}, Screen)
  screen.object = Engine.SceneObject(name, Engine.Scene.FindTag("UIRoot"))
  screen.panel = screen.object:Add(Engine.Panel)
  screen.panel.Depth = depth or 0
  for _, part in ipairs(parts) do
    build(screen, screen.object, part)
  end
  return screen
end

function Screen:close()
  self.object:Destroy()
end

return Screen
