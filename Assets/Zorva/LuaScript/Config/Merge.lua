-- Merges the files that Tables.lua and Mods.lua list into the config tables that the game loads at startup.
local function ids(rows, place)
  local result = {}
  for i, row in ipairs(rows or {}) do result[i] = row.id or error(place .. "[" .. i .. "]: an id is required", 0) end
  return result
end

-- Returns a section of a file as a list of rows. In the file, a section can also be a single row.
local function as_list(rows, place)
  if type(rows) ~= "table" or rows.id then rows = {rows} end
  for key, row in pairs(rows) do
    if type(key) == "string" or type(row) ~= "table" then error(place .. ": must be a row with an id, or a list of rows, each in its own braces", 0) end
  end
  return rows
end

-- In these lists of a skill, rows without an ID get their index as ID. So they keep their order when the game sorts them by ID.
local ordered = {
  conditions = true, actions = true, nextConditions = true, ranges = true, bullets = true, effects = true, filters = true,
}

local function with_id(row, id)
  local result = {id = id}
  for key, value in pairs(row) do result[key] = value end
  return result
end

-- Adds missing IDs to a part of a skill and to everything inside it. If a table contains itself, returns the path to it.
local function number(part, around)
  if around[part] then return "" end
  around[part] = true
  for key, value in pairs(part) do
    if type(value) == "table" then
      if ordered[key] then
        -- Sets the ID in a copy of the row. Several skills can share a row, and it may need a different ID in each of them.
        for i, row in pairs(value) do
          if type(row) == "table" and not row.id then value[i] = with_id(row, i) end
        end
      end
      local way = number(value, around)
      if way then return (type(key) == "string" and "." .. key or "[" .. (value.id and "id " .. value.id or key) .. "]") .. way end
    end
  end
  around[part] = nil
end

-- Gives a role the skills in its file. The first skill belongs to the first button, and so on.
local function join_role(file, place)
  local role, skin = file.role[1], file.skin[1]
  role.skill = ids(file.skills, place .. ": skills")
  role.passive_skill = ids(file.passives, place .. ": passives")
  skin.name = role.name
  skin.role_id = role.id
  for slot, skill in ipairs(file.skills or {}) do skill.events = {"Skill_" .. slot .. "_Use"} end
end

GlobalSkillConfig, PassiveSkillConfig, SkillConfig, ToolSkillConfig = {}, {}, {}, {}
zorva_cfg = {
  match_cfg = {}, jedimode_cfg = {}, starmode_cfg = {}, star_drop_cfg = {},
  role_cfg = {}, summon_cfg = {}, skin_cfg = {}, dynamic_cfg = {}, hole_cfg = {},
  bullet_cfg = {}, skillop_cfg = {}, skillop_tex_cfg = {},
  gen_rule_cfg = {}, gfx_cfg = {}, kv_cfg = {},
}

-- Maps each section of a file to the config table that its rows are added to.
local tables = {
  match = zorva_cfg.match_cfg,
  last_one_mode = zorva_cfg.jedimode_cfg,
  star_mode = zorva_cfg.starmode_cfg,
  star_drops = zorva_cfg.star_drop_cfg,
  role = zorva_cfg.role_cfg,
  summons = zorva_cfg.summon_cfg,
  skin = zorva_cfg.skin_cfg,
  bullets = zorva_cfg.bullet_cfg,
  skills = SkillConfig,
  passives = PassiveSkillConfig,
  items = zorva_cfg.dynamic_cfg,
  holes = zorva_cfg.hole_cfg,
  shapes = zorva_cfg.skillop_cfg,
  textures = zorva_cfg.skillop_tex_cfg,
  effects = zorva_cfg.gfx_cfg,
}

local parts = {}
for part in pairs(tables) do parts[#parts + 1] = part end

return function(files)
  for _, name in ipairs(files) do
    local loaded, file = pcall(require, "Config." .. name)
    -- If the file doesn't exist, reports the line that lists it. All other errors already contain their location.
    if not loaded then error(file, tostring(file):find "^module" and 2 or 0) end
    local place = "Config/" .. name:gsub("%.", "/") .. ".lua"
    if type(file) ~= "table" then error(place .. ": must return a table: is a \"return\" missing?", 0) end
    for part, rows in pairs(file) do
      if not tables[part] then error(place .. ": " .. part .. ": unknown key" .. Zorva.Engine.NearestName.Offer(part, parts), 0) end
      file[part] = as_list(rows, place .. ": " .. part)
    end
    if file.role then
      if not (file.skin and file.skin[1]) then error(place .. ": a file with a role also needs a skin", 0) end
      join_role(file, place)
    end
    local way = number({ skills = file.skills, passives = file.passives }, {})
    if way then error(place .. ": " .. way:sub(2) .. ": contains itself", 0) end
    -- These lists of random skills are only used for items of the type Tool, but the client requires them for all items.
    for _, item in ipairs(file.items or {}) do
      item.random_info1, item.random_info2, item.random_info3 = item.random_info1 or {}, item.random_info2 or {}, item.random_info3 or {}
    end
    for part, rows in pairs(file) do
      local target = tables[part]
      for _, row in ipairs(rows) do
        row.place = place .. ": " .. part
        target[#target + 1] = row
      end
    end
  end
end
