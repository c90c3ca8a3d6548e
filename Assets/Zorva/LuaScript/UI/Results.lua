-- Displays the results in three steps: the outcome over the last rendered frame of the battle, then the player's role on a stage, and
-- finally the statistics of all roles.
local Signals = require "Signals"
local Arena = require "Arena"
local Deaths = require "UI.Deaths"
local Screen = require "UI.Screen"
local Sounds = require "Sounds"

local Engine, GameMain, GameLogic, GameDataCollect = Zorva.Engine, Game.GameMain, Game.GameLogic, Game.GameDataCollect
local Controls, Key = Engine.Controls, Engine.Key
local Vector2, Vector3 = System.Numerics.Vector2, System.Numerics.Vector3

-- Seconds for which each step ignores input, because it may still be meant for the battle or the previous step.
local DELAY = 0.8

local Results = {}

local screen, steps, left, seen

local function title(kind, found)
  if kind == "stars" then
    return found.result > 0 and { "Victory!", "star" } or found.result < 0 and { "Defeat", "white" } or { "Draw", "white" }
  end
  for _, role in ipairs(found.roles) do
    if role.isPlayer then
      -- In a replay of an unfinished battle, a player who is still alive has no rank.
      if role.rank < 1 then return { "Still standing", "white" } end
      return role.rank == 1 and { "The last one standing!", "star" } or { ("Place %d of %d"):format(role.rank, #found.roles), "white" }
    end
  end
end

-- Returns two labels that explain the end of a battle without teams: who has won, and how the last opponent has died.
local function explain(kind, found)
  local winner, last = "", ""
  for _, entry in ipairs(kind == "stars" and {} or found.roles) do
    if entry.rank == 1 and not entry.isPlayer then winner = entry.name .. " is the last one standing" end
    if entry.rank == 2 then last = Deaths.unread .. Deaths.describe(GameLogic.s_roles:Get(entry.id)) end
  end
  return { label = winner, size = 34, y = 230, outlined = true }, { label = last, size = 26, y = winner == "" and 230 or 190, outlined = true }
end

local function show(parts)
  if screen then screen:close() end
  screen = Screen.open("Results", parts)
end

-- For battles without teams: arranges all roles in one row. The best is on the left of the screen, where x is greatest.
local function line_up_by_rank(found)
  local row = {}
  for _, entry in ipairs(found.roles) do
    local role = GameLogic.s_roles:Get(entry.id)
    if role and role.view then row[#row + 1] = { rank = entry.rank, object = role.view.GoHolder } end
  end
  table.sort(row, function(a, b) return a.rank < b.rank end)
  for i, one in ipairs(row) do one.object.Transform.LocalPosition = Vector3(((#row + 1) / 2 - i) * 1.7, 0, -100.3) end
end

-- Plays the victory animation of the winners.
local function cheer(kind, found)
  local own = GameLogic.s_roles.player.model.TeamID
  for _, entry in ipairs(found.roles) do
    local role = GameLogic.s_roles:Get(entry.id)
    local has_won = entry.rank == 1
    if kind == "stars" then has_won = found.result * (entry.team == own and 1 or -1) > 0 end
    if has_won and role and role.view then role.view:PlayImmediately("Win", -1, 1) end
  end
end

-- Returns the panel at the top of the screen, with the result.
local function head(text, stars)
  local parts = { image = "Panel", width = 760, height = 100, y = 312, { label = text[1], size = 64, colour = text[2] } }
  if stars then
    parts[2] = { label = tostring(stars.own), size = 64, colour = "my.team", x = -310 }
    parts[3] = { label = tostring(stars.others), size = 64, colour = "other.team", x = 310 }
    parts[4] = { image = "Star", width = 50, height = 50, x = -250, y = 2 }
    parts[5] = { image = "Star", width = 50, height = 50, x = 250, y = 2 }
  end
  return parts
end

local CARD = 148

-- Places each card below its role. If there isn't enough room for this, spreads the cards evenly.
local function spread_cards(standing)
  table.sort(standing, function(a, b) return a.x < b.x end)
  local last
  for _, one in ipairs(standing) do
    if last then one.x = math.max(one.x, last + CARD + 4) end
    last = one.x
  end
  if not last or last < 590 then return end
  for i, one in ipairs(standing) do one.x = (i - (#standing + 1) / 2) * (CARD + 4) end
end

-- Converts star power to stars, as text such as "2.5".
local function stars_of(power) return ("%.1f"):format(power / Game.RoleModel.s_StarTransValue) end

-- Returns a card for each role, with the role's statistics.
local function cards(found)
  local camera = GameMain.s_goMainCamera:Get(Engine.Camera)
  local standing, parts = {}, {}
  for _, entry in ipairs(found.roles) do
    local role = GameLogic.s_roles:Get(entry.id)
    if role and role.view then
      local seen = camera:WorldToScreen(role.view.GoHolder.Transform.Position)
      standing[#standing + 1] = { entry = entry, x = Engine.DesignSpace.FromWindow(Vector2(seen.X, seen.Y)).X }
    end
  end
  spread_cards(standing)
  local own = GameLogic.s_roles.player.model.TeamID
  for i, one in ipairs(standing) do
    local did = GameDataCollect.GetPlayerDataByIndex(one.entry.id - 1)
    local rows = found.stars and {
      { "Stars scored", did.star_commit, name = "scored" }, { "Stars found", stars_of(did.star_power_collect), name = "found" },
      { "Stars lost", stars_of(math.abs(did.star_power_lose)), name = "lost" }, { "Kills", one.entry.kills, name = "kills" },
      { "Deaths", did.death, name = "deaths" },
    } or { { "Place", one.entry.rank > 0 and one.entry.rank or "-", name = "place" }, { "Kills", one.entry.kills, name = "kills" } }
    local height = 54 + 22 * #rows
    local card = { image = "Panel", name = "role" .. one.entry.id, width = CARD, height = height, x = one.x, y = -90 - height / 2,
      { label = one.entry.name, size = 22, width = CARD - 16, shrinks = true, y = height / 2 - 20,
        colour = one.entry.isPlayer and "own" or one.entry.team == own and "my.team" or "other.team" } }
    for row, line in ipairs(rows) do
      local y = height / 2 - 32 - 22 * row
      card[#card + 1] = { label = line[1], size = 17, y = y, width = CARD - 20, align = "left" }
      local name = line.name and line.name .. one.entry.id
      card[#card + 1] = { label = tostring(line[2]), name = name, size = 17, y = y, width = CARD - 20, align = "right" }
    end
    parts[i] = card
  end
  return parts
end

local function go_on()
  local step = table.remove(steps, 1)
  left, seen = step.seconds, 0
  step.run()
end

-- Continues with the next step after a while, or when the player clicks or presses a key.
local function update(delta)
  left, seen = left - delta, seen + delta
  local hurries = left < 0 or seen > DELAY and not Engine.Gui.IsTyping and
    (Controls.WentDown(Key.Enter) or Controls.WentDown(Key.Space) or Controls.WentDown(Key.Escape) or Controls.WentDown(Key.MouseLeft))
  if not hurries then return end
  go_on()
  if #steps == 0 then Signals.off("update", update) end
end

--- Opens the results. Buttons call `again` to start the next battle, `leave` to return to the menu, and `watch` to replay the battle.
function Results.open(kind, found, again, leave, watch)
  local text = title(kind, found)
  local sides
  steps = {
    { seconds = 3, run = function() show { head(text, found.stars), explain(kind, found) } end },
    { seconds = 2.5, run = function()
      Arena.stage(Vector3(2, 4.5, 20), Vector3(0, 1.4, 0), 11)
      -- The player's role stands between the teams' carpets.
      sides = Engine.Scene.Find("Position/Scenery/Sides")
      sides.Active = false
      GameMain.s_gameRole:BeforeMVP()
      cheer(kind, found)
      show { head(text, found.stars) }
    end },
    { seconds = 0, run = function()
      Arena.stage(Vector3(0, 9, 24), Vector3(0, 0.7, 0), 16)
      GameMain.s_gameRole:BeforeAccount()
      sides.Active = found.stars ~= nil
      if not found.stars then line_up_by_rank(found) end
      cheer(kind, found)
      show {
        head(text, found.stars),
        cards(found),
        { button = "Play again", name = "again", width = 260, x = -290, y = -304, click = again },
        { button = "Watch replay", name = "watch", colour = "button.quiet", width = 260, y = -304, click = watch },
        { button = "Menu", name = "menu", colour = "button.quiet", width = 260, x = 290, y = -304, click = function() leave() end },
      }
      screen.back = leave
      screen.keys:wait(DELAY)
    end },
  }
  Sounds.conclude(text[2] == "star" and "Victory" or "Defeat")
  go_on()
  Signals.on("update", update)
end

function Results.close()
  Signals.off("update", update)
  if screen then screen:close() end
  screen = nil
end

return Results
