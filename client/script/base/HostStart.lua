-- The first script of every Lua state. It defines the globals that all other scripts can rely on.
local link = HostLink
local describe, explain = link.Describe, link.Explain
local error, select, tonumber, type, unpack, xpcall = error, select, tonumber, type, unpack, xpcall
local create, resume, status, traceback = coroutine.create, coroutine.resume, coroutine.status, debug.traceback

require "HostValues"

local function needFunction(f)
  if type(f) ~= "function" then error("function expected, got " .. type(f), 3) end
end

-- Frame: functions that are called in every frame with its delta and unscaled delta, in the order in which they were added.

local function newPump()
  local entries, entryOf = {}, {}
  local removed = false

  local function add(f)
    needFunction(f)
    if entryOf[f] then return end
    entryOf[f] = { f }
    entries[#entries + 1] = entryOf[f]
  end

  -- Only empties the entry, so that a running pass isn't disturbed. The next pass removes it.
  local function remove(f)
    local entry = entryOf[f]
    if not entry then return end
    entry[1] = nil
    entryOf[f] = nil
    removed = true
  end

  local function tidy()
    local kept = {}
    for i = 1, #entries do
      if entries[i][1] then kept[#kept + 1] = entries[i] end
    end
    entries = kept
    removed = false
  end

  -- Returns the errors of this pass, if there were any.
  local function pump(delta, unscaledDelta)
    if removed then tidy() end
    local pass = entries
    local errors
    for i = 1, #pass do
      local f = pass[i][1]
      if f then
        local ok, text = xpcall(f, explain, delta, unscaledDelta)
        if not ok then errors = (errors and errors .. "\n" or "") .. describe(text) end
      end
    end
    return errors
  end

  return add, remove, pump
end

Frame = {}
Frame.Add, Frame.Remove, link.UpdatePump = newPump()
Frame.AddLate, Frame.RemoveLate, link.LatePump = newPump()

-- Routine: coroutines that the engine resumes when the wait that they have yielded is over.

Routine = {}

function link.ConnectRoutines(start, stop, frameEnd, physics)
  Routine.Stop, Routine.FrameEnd, Routine.Physics = stop, frameEnd, physics

  function Routine.Start(f, ...)
    needFunction(f)
    local arguments, count = { ... }, select("#", ...)
    local thread = create(function() f(unpack(arguments, 1, count)) end)
    return start(function()
      local ok, yielded = resume(thread)
      if not ok then return false, traceback(thread, describe(yielded)) end
      if type(yielded) == "string" then yielded = tonumber(yielded) end
      if yielded ~= yielded then return false, traceback(thread, "a routine can't wait for nan seconds") end
      return status(thread) ~= "dead", yielded
    end)
  end
end
