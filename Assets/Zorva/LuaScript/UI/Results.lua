-- How a battle ended: over its last picture, then before the roles, who line up.
local Signals = require "Signals"
local Arena = require "Arena"
local Screen = require "UI.Screen"

local Engine, GameMain, GameLogic = Zorva.Engine, Game.GameMain, Game.GameLogic
local Controls, Key = Engine.Controls, Engine.Key
local Vector3 = System.Numerics.Vector3

local Results = {}

local screen, steps, left

local function title(kind, found)
  if kind == "stars" then
    return found.result > 0 and { "Victory!", "star" } or found.result < 0 and { "Defeat", "white" } or { "Draw", "white" }
  end
  for _, role in ipairs(found.roles) do
    if role.isPlayer then
      return role.rank == 1 and { "The last one standing!", "star" } or { ("Place %d of %d"):format(role.rank, #found.roles), "white" }
    end
  end
end

local function show(parts)
  if screen then screen:close() end
  screen = Screen.open("Results", parts)
end

-- Where each fought for himself, all others share the second side.
local function spread_others(found)
  local place = 3
  for _, entry in ipairs(found.roles) do
    local role = GameLogic.s_roles:Get(entry.id)
    if not entry.isPlayer and role and role.view then
      place = place + 1
      role.view.GoHolder.Transform.LocalPosition = Engine.Scene.Find("Position/Role_0" .. place).Transform.LocalPosition
    end
  end
end

-- The winners jump for joy.
local function cheer(kind, found)
  local own = GameLogic.s_roles.player.model.TeamID
  for _, entry in ipairs(found.roles) do
    local role = GameLogic.s_roles:Get(entry.id)
    local has_won = entry.rank == 1
    if kind == "stars" then has_won = found.result * (entry.team == own and 1 or -1) > 0 end
    if has_won and role and role.view then role.view:PlayImmediately("Win", -1, 1) end
  end
end

local function head(text, stars, y)
  local parts = { image = "Panel", width = 760, height = 120, y = y, { label = text[1], size = 64, colour = text[2] } }
  if stars then
    parts[2] = { label = tostring(stars.own), size = 64, colour = "my.team", x = -310 }
    parts[3] = { label = tostring(stars.others), size = 64, colour = "other.team", x = 310 }
    parts[4] = { image = "Star", width = 50, height = 50, x = -250, y = 2 }
    parts[5] = { image = "Star", width = 50, height = 50, x = 250, y = 2 }
  end
  return parts
end

local function go_on()
  local step = table.remove(steps, 1)
  left = step.seconds
  step.run()
end

-- A click or a key goes on at once.
local function update(delta)
  left = left - delta
  local hurries = left < 0 or not Engine.Gui.IsTyping and
    (Controls.WentDown(Key.Enter) or Controls.WentDown(Key.Space) or Controls.WentDown(Key.Escape) or Controls.WentDown(Key.MouseLeft))
  if not hurries then return end
  go_on()
  if #steps == 0 then Signals.off("update", update) end
end

function Results.open(kind, found, again, leave)
  local text = title(kind, found)
  steps = {
    { seconds = 3, run = function() show { head(text, found.stars, 0) } end },
    { seconds = 2.5, run = function()
      Arena.stage(Vector3(2, 4.5, 20), Vector3(0, 1.15, 0), 11)
      GameMain.s_gameRole:BeforeMVP()
      cheer(kind, found)
      show { head(text, found.stars, 250) }
    end },
    { seconds = 0, run = function()
      Arena.stage(Vector3(0, 9, 24), Vector3(0, 0.7, 0), 16)
      GameMain.s_gameRole:BeforeAccount()
      if kind ~= "stars" then spread_others(found) end
      cheer(kind, found)
      show {
        head(text, found.stars, 250),
        { button = "Again", width = 260, x = -150, y = -290, click = again },
        { button = "Menu", colour = "button.quiet", width = 260, x = 150, y = -290, click = function() leave() end },
      }
      screen.back = leave
    end },
  }
  go_on()
  Signals.on("update", update)
end

function Results.close()
  Signals.off("update", update)
  if screen then screen:close() end
  screen = nil
end

return Results
