-- Builds screens from tables:
--
--   local screen = Screen.open("Shop", {
--     { label = "Shop", size = 64, at = "top", y = -60 },
--     { image = "Panel", width = 400, height = 300, name = "card",
--       { label = "Inside the card", at = "top left", x = 20, y = -20 } },
--     { button = "Back", at = "bottom left", x = 40, y = 40, click = function() ... end },
--   })
--   screen.card.Alpha = 0.5 -- parts with a name are fields of the screen
--   screen:close()
--
-- A part has one of these keys, or none if it is only a group of other parts:
--   label = TEXT        a text
--   button = TEXT       a button; `click` is its function
--   image = NAME        an image from the atlas Art/UI/Common.atlas
--   picture = FILE      a texture, or "" to set it later
--
-- Parts can contain other parts, as list elements. All other keys are optional:
--   at                  a side or corner of the enclosing widget or the screen, such as "top left" (default: the parent's centre)
--   x, y                offset to the right and upwards
--   width, height, size, align, alpha, outlined, depth
--   colour              a name from Art/Game.colours, RRGGBB or RRGGBBAA
--   shrinks             reduces the size of a label so that it fits into its width
--   fill, rises         the visible share of an image, from 0 to 1, and whether it fills upwards
--   moves               the path of an animation controller
--   hidden              the part is invisible until a script sets `Active` of its object
--
-- The arrow keys select a button of the topmost screen, and Return presses it. Escape calls the screen's function `back`, if set.
local Keys = require "UI.Keys"
local Sounds = require "Sounds"

local Engine = Zorva.Engine
local Vector2, Vector3 = System.Numerics.Vector2, System.Numerics.Vector3
local load = Game.GameUtil.InstantiateFromResourcesPath

local colours = load("Art/Game.colours")
local atlas = load("Art/UI/Common.atlas")

local WORDS = {}
for word in ("label image picture button name at x y width height size colour alpha outlined shrinks fill rises align depth click moves hidden"):gmatch("%a+") do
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
    local side = SIDES[word] or error("unknown side '" .. word .. "'")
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
  local picture = sprite.Entry or error("the atlas has no sprite '" .. name .. "'")
  sprite.Width, sprite.Height = picture.Width, picture.Height
  return sprite
end

local function add_picture(object, path)
  local picture = object:Add(Engine.Picture)
  if path ~= "" then
    local texture = load(path) or error("picture '" .. path .. "' not found")
    picture.MainTexture, picture.Width, picture.Height = texture, texture.Width, texture.Height
  end
  return picture
end

local function click() Sounds.play "Button" end

-- Adds the text of a button, and a border that is only visible while the button is selected.
local function add_face(screen, object, part, widget, depth)
  local button = object:Add(Engine.Button)
  button.Clicked:Add(click)
  if part.click then button.Clicked:Add(part.click) end
  local text = Engine.SceneObject("text", object)
  -- Moves the text up a little, because the image of the button includes a visible edge below its face.
  text.Transform.LocalPosition = Vector3(0, 4, 0)
  local label = add_label(text, part.button, part.size)
  label.Depth = depth
  widget.Width = math.max(part.width or widget.Width, part.width and 0 or label.Width + 60)
  local rim = Engine.SceneObject("rim", object)
  local border = add_image(rim, "Rim")
  border.Width, border.Height, border.Depth = widget.Width + 10, (part.height or widget.Height) + 10, depth - 1
  screen.keys:add(button, rim)
  return button
end

local function build(screen, parent, part, depth)
  for word in pairs(part) do
    if type(word) == "string" and not WORDS[word] then error("unknown key '" .. word .. "'") end
  end
  local object = Engine.SceneObject(part.name or part.label or part.image or part.button or "group", parent)
  place(object, part)
  depth = part.depth or depth

  local widget, named
  if part.label then
    widget = add_label(object, part.label, part.size)
  elseif part.image then
    widget = add_image(object, part.image)
  elseif part.picture then
    widget = add_picture(object, part.picture)
  elseif part.button then
    -- Raises the button by one level. Otherwise its border, one level below it, would be behind the enclosing part.
    depth = depth + 1
    widget = add_image(object, "Button")
    named = add_face(screen, object, part, widget, depth)
  end

  if widget then
    widget.Width, widget.Height = part.width or widget.Width, part.height or widget.Height
    widget.Depth = depth
    if part.colour or part.button then widget.Color = colour(part.colour or "button") end
    if part.alpha then widget.Alpha = part.alpha end
    if part.outlined then widget.Outlined = true end
    if part.shrinks then widget.Shrinks = true end
    if part.align then widget.Align = ALIGNS[part.align] or error("unknown align '" .. part.align .. "'") end
    if part.fill then widget.FillAmount = part.fill end
    if part.rises then widget.Rises = true end
  end
  if part.name then
    if screen[part.name] then error("the name '" .. part.name .. "' is already used") end
    screen[part.name] = named or widget or object
  end
  for _, inner in ipairs(part) do build(screen, object, inner, depth) end
  if part.moves then object:Add(Engine.Animator).Controller = load(part.moves) end
  if part.hidden then object.Active = false end
end

local Screen = {}
Screen.__index = Screen

-- Opens a screen. Screens with a greater depth are in front of those with a lower one.
function Screen.open(name, parts, depth)
  if #parts == 0 then error("a screen is a list of parts: { { label = 'Hello' } }", 2) end
  local screen = setmetatable({}, Screen)
  screen.object = Engine.SceneObject(name, Engine.Scene.FindTag("UIRoot"))
  -- Hides the screen until it is complete. If there is an error in its parts, none of them remain visible.
  screen.object.Active = false
  screen.panel = screen.object:Add(Engine.Panel)
  screen.panel.Depth = depth or 0
  screen.keys = Keys.new(screen)
  for _, part in ipairs(parts) do
    build(screen, screen.object, part, 0)
  end
  screen.object.Active = true
  screen.keys:begin()
  return screen
end

function Screen:close()
  self.keys:leave()
  self.object:Destroy()
end

return Screen
