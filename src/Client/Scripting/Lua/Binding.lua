-- Makes the client's .NET classes available to scripts. Runs once in every new Lua state, before any script.
local native = ...
local error, next, rawset, select, setmetatable, tostring, type = error, next, rawset, select, setmetatable, tostring, type
local concat, find_text, getinfo, traceback = table.concat, string.find, debug.getinfo, debug.traceback

-- .NET functions must not raise Lua errors. If they fail, they return FAILED and a message, and `results` raises the error.
local FAILED = native.failed

local function results(first, ...)
  if first == FAILED then error((...), 2) end
  return first, ...
end

local function guard(call)
  return function(...) return results(call(...)) end
end

local find, offer = guard(native.find), native.offer

-- The kinds of class members. `find` returns a member's kind, followed by the member itself.
local METHOD, GETTER, CONSTANT = 1, 2, 3

-- Creates the metatable shared by all objects of a class. `events` contains the metamethods for the operators and indexers of the
-- class. Other members are looked up when a script first uses them, and then cached.
local function new_class(class, name, events)
  local fixed, getters, setters = {}, {}, {}
  local get_item, set_item = events.get_item, events.set_item
  local meta = { __gc = events.__gc, __metatable = name }
  for event, call in next, events do
    if event ~= "__gc" then meta[event] = guard(call) end
  end

  function meta.__index(object, key)
    local value = fixed[key]
    if value ~= nil then return value end
    local getter = getters[key]
    if not getter then
      local kind, member
      if type(key) == "string" then kind, member = find(class, key) end
      if kind == METHOD then
        member = guard(member)
        fixed[key] = member
        return member
      elseif kind == CONSTANT then
        fixed[key] = member
        return member
      elseif kind == GETTER then
        getters[key] = member
        getter = member
      elseif get_item then
        return results(get_item(object, key))
      else
        error(name .. " has no member '" .. tostring(key) .. "'" .. offer(class, tostring(key)), 2)
      end
    end
    local result, message = getter(object)
    if result == FAILED then error(message, 2) end
    return result
  end

  function meta.__newindex(object, key, value)
    local setter = setters[key]
    if not setter then
      if type(key) == "string" then setter = find(class, key, true) end
      if setter then
        setters[key] = setter
      elseif set_item then
        return results(set_item(object, key, value))
      else
        error(name .. " has no member '" .. tostring(key) .. "' that can be set" .. offer(class, tostring(key)), 2)
      end
    end
    local result, message = setter(object, value)
    if result == FAILED then error(message, 2) end
  end

  return meta
end

-- Provides the .NET namespaces as global tables, so that scripts can use the full names of classes, such as Game.LuaBehaviour. Classes
-- are looked up when they are first used.
local find_class = guard(native.class)

local function namespace(path)
  return setmetatable({}, {
    __index = function(space, name)
      local full = path .. "." .. tostring(name)
      local found = find_class(full)
      if found == true then found = namespace(full) end
      rawset(space, name, found)
      return found
    end,
  })
end

for name in native.namespaces:gmatch("%S+") do _G[name] = namespace(name) end

-- Extends `pairs` to .NET lists, arrays and dictionaries. Lists and arrays start at index 0, as in C#.
local raw_pairs = pairs
local steps, next_step = native.steps, guard(native.step)

function pairs(t)
  if type(t) ~= "userdata" then return raw_pairs(t) end
  local walk, message = steps(t)
  if walk == FAILED then error(message, 2) end
  return next_step, walk
end

function print(...)
  local texts = { ... }
  for i = 1, select("#", ...) do texts[i] = tostring(texts[i]) end
  native.log(concat(texts, "\t"))
end

package.loaders = { package.loaders[1], guard(native.module) }

-- "UI/Screen" and "UI.Screen" are the same module. Without this, require would load it twice, with separate variables.
local raw_require = require
function require(name) return raw_require((tostring(name):gsub("/", "."))) end

-- Only lets scripts load source text ("t"), because crafted bytecode could corrupt the process.
local raw_load = load
function load(source, name, _, environment) return raw_load(source, name, "t", environment) end
loadstring = load

-- Removes everything that gives scripts direct access to files, processes or native code.
--
-- The ffi module must be loaded here first. Otherwise, a literal such as 1LL in a script would make LuaJIT load the module and give
-- scripts access to it. The registry keeps a reference, because LuaJIT still needs the module.
debug.getregistry().ffi = require "ffi"
for _, name in next, { "io", "ffi", "string.buffer" } do
  package.loaded[name] = nil
  package.preload[name] = nil
end
io, newproxy, dofile, loadfile, package.loadlib, package.searchpath, package.cpath, package.path = nil
os = { clock = os.clock, date = os.date, difftime = os.difftime, time = os.time }
-- debug.getlocal is left out: it also returns internal values of the virtual machine, and using them would crash the process.
debug = { getinfo = debug.getinfo, gethook = debug.gethook, sethook = debug.sethook, traceback = debug.traceback }
package.loaded.os, package.loaded.debug = os, debug

return {
  new_class = new_class,
  explain = function(message)
    message = tostring(message)
    -- If a script has caught the error and raised it again, the message already contains a stack trace.
    return find_text(message, "\nstack traceback:", 1, true) and message or traceback(message, 2)
  end,
  caller = function()
    for level = 2, math.huge do
      local step = getinfo(level, "S")
      if not step then return end
      -- For code that was loaded from a file, `source` is "@" followed by the file name.
      local file = step.source:match "^@(.+)"
      if file and file ~= "Binding.lua" then return file end
    end
  end,
  index = function(t, key) return t[key] end,
  pairs = function(t)
    local all, n = {}, 0
    for key, value in next, t do
      all[n + 1], all[n + 2] = key, value
      n = n + 2
    end
    return all
  end,
}
