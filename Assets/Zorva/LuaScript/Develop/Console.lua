-- Commands of the console, which is only available with --develop. To add a command, call `command` with its name, a help text and a
-- function. The function receives a list of the arguments that were typed. The console displays its result or error message.
local Game, Engine = Game, Zorva.Engine
local GameLog, GameLogType = Game.GameLog, Game.GameLogType
local GameProfiler, GameDataCollect, GameLogic = Game.GameProfiler, Game.GameDataCollect, Game.GameLogic

-- Maximum number of characters per line.
local WIDTH = 80

local lines_of_help = {}

-- Breaks long lines, at a space if possible. Never splits a UTF-8 character.
local function fold(text)
  local lines = {}
  for line in (text .. "\n"):gmatch("(.-)\n") do
    while #line > WIDTH do
      local space = line:sub(1, WIDTH + 1):match("^.*%S() ")
      local last = space and space - 1 or WIDTH
      while not space and line:byte(last + 1) >= 128 and line:byte(last + 1) < 192 do last = last - 1 end
      lines[#lines + 1] = line:sub(1, last)
      line = "  " .. line:sub(last + (space and 2 or 1))
    end
    lines[#lines + 1] = line
  end
  return table.concat(lines, "\n")
end

local function command(name, help, run)
  lines_of_help[#lines_of_help + 1] = name .. ": " .. help
  Game.ConsoleCommandsRepository.Instance:RegisterCommand(name:match("%S+"), function(args)
    local words = {}
    for i = 0, args.Length - 1 do words[i + 1] = args[i] end
    local _, reply = pcall(run, words)
    return fold(tostring(reply))
  end)
end

command("help", "Lists the commands.", function() return table.concat(lines_of_help, "\n") end)

command("lua CODE", "Runs Lua code and displays the results.", function(words)
  local code = table.concat(words, " ")
  local run = load("return " .. code, "=console") or assert(load(code, "=console"))
  local function show(...)
    local texts = { ... }
    for i = 1, select("#", ...) do texts[i] = tostring(texts[i]) end
    return #texts > 0 and table.concat(texts, "  ") or "Done."
  end
  return show(run())
end)

command("slow", "Lists the ten slowest logic frames of the battle.", function()
  local frames = {}
  for _, data in pairs(GameProfiler.s_listLogicDatas) do
    if data.time_current > 0 then frames[#frames + 1] = data end
  end
  table.sort(frames, function(a, b) return a.time > b.time end)
  local lines = {}
  for i = 1, math.min(10, #frames) do
    local parts = {}
    for _, part in pairs(frames[i].mapLevelDatas) do parts[#parts + 1] = ("%s %.2f"):format(part.name, part.time) end
    lines[i] = ("Frame %d: %.2f ms  %s"):format(frames[i].frame, frames[i].time, table.concat(parts, ", "))
  end
  return #lines > 0 and table.concat(lines, "\n") or "No logic frame has been simulated yet."
end)

command("stats", "Displays statistics of all roles.", function()
  local lines = {}
  for _, role in pairs(GameDataCollect.player_data) do
    if role.role_index > 0 then
      local used, hit = role.skill_times, role.skill_hit
      lines[#lines + 1] = ("%d, team %d: kills %d, deaths %d, star power +%d -%d, stars delivered %d, skills %d/%d/%d, hits %d/%d/%d"):format(
        role.role_index, role.group_index, role.kill, role.death, role.star_power_collect, math.abs(role.star_power_lose),
        role.star_commit, used[0], used[1], used[2], hit[0], hit[1], hit[2])
    end
  end
  local pressed, tapped = GameDataCollect.skill_joystick, GameDataCollect.skill_joystick_fast
  lines[#lines + 1] = ("Your skills: pressed %d/%d/%d times, tapped %d/%d/%d times. Reconnected %d times."):format(
    pressed[0], pressed[1], pressed[2], tapped[0], tapped[1], tapped[2], GameDataCollect.offline)
  return table.concat(lines, "\n")
end)

-- Groups of log types. Each group starts with the question that it helps to answer. All other log types can be switched on by name, but
-- some of them write a message in every logic frame.
local groups = {
  skill = { "Why doesn't my skill start or hit anybody?",
    "Skill_SkillExeFailed", "Skill_Skill", "Skill_ActionCondition", "Skill_MeleeSelector", "Skill_RangeSelector",
    "Skill_ActionEffectTarget", "Skill_BulletFire", "Skill_BulletBomb", "Skill_BulletEffect", "Skill_ActionSequenceComplete" },
  action = { "Which inputs were sent to the server and received back?",
    "Skill_SendSkillStart", "Skill_SendSkillProcess", "Skill_SendSkillUse", "Skill_SendSkillCancel",
    "OP_SendMove", "OP_SendActions", "OP_ReceiveActions", "OP_ProcessActions" },
  net = { "Which packets are sent and received?",
    "Net_Send", "Net_Receive", "Net_InsertPacket", "Net_ExePacket", "Net_Request", "Net_Push" },
  item = { "What spawned, where and when?",
    "Scene_DynamicGenFood", "Scene_DynamicGenTool", "Scene_DynamicGenStar", "Scene_DynamicGenRole" },
  chance = { "Which random numbers were generated?", "Common_Random" },
}

-- Returns the default filter for a log type: the IDs of the network messages, sockets or roles to log. Most log types write nothing without
-- any IDs.
local function fitting_ids(kind)
  local ids = {}
  if kind == "Net_Request" or kind == "Net_Push" then
    for i, message in ipairs { 1, 2, 150, 151 } do ids[i] = GameLog.GenNetID(3, message) end
  elseif kind:find("^Net_") then
    local fight = Game.GameMain.s_netFight
    if fight then ids[1] = fight:GetSocketID() end
  else
    for _, role in pairs(GameLogic.s_roles:All()) do ids[#ids + 1] = role.id end
    -- Includes creatures that spawn or are summoned later.
    for _, start in ipairs { Game.RoleManager.c_nNeutralIDStart, Game.RoleManager.c_nSummonIDStart } do
      for id = start + 1, start + 100 do ids[#ids + 1] = id end
    end
  end
  return ids
end

local function switch_on(kind, id)
  local found, type = pcall(function() return GameLogType[kind] end)
  if not found or type == GameLogType.Count then error("There is no log type or group '" .. kind .. "'. \"log\" lists the groups.", 0) end
  GameLog.s_aLogs[type] = true
  GameLog.ClearFilter(type)
  for _, each in ipairs(id and { id } or fitting_ids(kind)) do GameLog.AddFilter(type, each) end
end

local function switch_off()
  GameLog.s_logEnable = false
  for type = 0, GameLogType.Count - 1 do
    GameLog.s_aLogs[type] = false
    GameLog.ClearFilter(type)
  end
  return "Debug log switched off."
end

command("log GROUP [ID]", "Switches on a group of debug messages, for one role or all. \"log off\" switches them off.", function(words)
  local name, id = words[1], words[2]
  if not name then
    local lines = {}
    for group, kinds in pairs(groups) do lines[#lines + 1] = group .. ": " .. kinds[1] end
    table.sort(lines)
    return table.concat(lines, "\n")
  end
  if name == "off" then return switch_off() end
  if id and not tonumber(id) then error("The ID must be a number, not '" .. id .. "'.", 0) end
  local kinds = groups[name] or { "", name }
  for i = 2, #kinds do switch_on(kinds[i], tonumber(id)) end
  GameLog.s_logEnable = true
  return "The log file is\n" .. Game.LogManager.Instance.OutPath
end)

command("memory", "Displays memory use, and starts the server for Lua memory profilers.", function()
  GameLog.OpenLuaMemoryProfiler()
  return ("Lua %.1f MB, client %.1f MB\nProfilers can connect to %s:%d"):format(
    collectgarbage("count") / 1024, Engine.Device.ManagedMegabytes, Engine.Device.Address, QVEngine.LuaProfiler.LuaMemoryProfilerServer.Port)
end)
