-- Event system for scripts. Launcher.lua sends signals such as "update" (in every rendered frame), "pause" and "focus". It also forwards
-- the client's notifications as signals with the same names.
local Signals = {}

-- The listeners of each signal. Adding or removing a listener creates a new list, because Signals.send may still be using the old one.
local lists = {}

function Signals.on(name, listener)
  if type(listener) ~= "function" then error("Signals.on needs a function for '" .. name .. "'", 2) end
  local list = { unpack(lists[name] or {}) }
  list[#list + 1] = listener
  lists[name] = list
end

function Signals.off(name, listener)
  local list = {}
  for _, other in ipairs(lists[name] or {}) do
    if other ~= listener then list[#list + 1] = other end
  end
  lists[name] = list
end

function Signals.is_heard(name) return lists[name] ~= nil and #lists[name] > 0 end

local function listens(name, listener)
  for _, other in ipairs(lists[name]) do
    if other == listener then return true end
  end
end

-- Converts the error to a string, because debug.traceback doesn't add a stack trace to other values.
local function explain(message) return debug.traceback(tostring(message), 2) end

-- Calls all listeners, even if one of them fails. Skips a listener if an earlier one has removed it.
function Signals.send(name, ...)
  local list = lists[name]
  if not list then return end
  for i = 1, #list do
    if lists[name] == list or listens(name, list[i]) then
      local done, message = xpcall(list[i], explain, ...)
      if not done then QVEngine.EngineSystem.Instance.LuaScriptManager:WriteLusCrash(message) end
    end
  end
end

return Signals
