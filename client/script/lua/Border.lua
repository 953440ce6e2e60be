-- The Lua half of the bridge to the host, and the first chunk that a state runs. Every operation that may raise a Lua error is done here,
-- never in C#.
local ffi = require "ffi"
local error, pcall, rawget, select, tostring, type, unpack, pairs = error, pcall, rawget, select, tostring, type, unpack, pairs
local concat, gmatch, traceback = table.concat, string.gmatch, debug.traceback
local globals, registry, loaded, preload = _G, debug.getregistry(), package.loaded, package.preload

-- The table through which the base scripts and the host exchange functions. It is a global until LuaState.Start.
local link = {}
HostLink = link

local border = { link = link }

-- Errors

-- The marker that a host function returns instead of raising an error, followed by the message and its level.
local failed = {}
border.failed = failed

local function checked(...)
  if failed == ... then error(select(2, ...)) end
  return ...
end

-- Wraps a host function so that its failure becomes a Lua error. The wrapper is faster when the result count is known.
function border.wrap(raw, results)
  if results == 0 then
    return function(...)
      local _, message, level = raw(...)
      if message then error(message, level) end
    end
  elseif results == 1 then
    return function(...)
      local result, message, level = raw(...)
      if message then error(message, level) end
      return result
    end
  end
  return function(...) return checked(raw(...)) end
end

local function describe(value)
  if type(value) == "string" then return value end
  local ok, text = pcall(tostring, value)
  if not ok or type(text) ~= "string" then text = type(value) end
  return type(value) == "number" and text or "error value: " .. text
end

function border.explain(value) return traceback(describe(value), 2) end

link.Describe, link.Explain = describe, border.explain

-- Operations that the host calls

function border.read(t, key) return t[key] end

function border.write(t, key, value) t[key] = value end

function border.find(path)
  local value = globals
  for name in gmatch(path, "[^.]+") do
    if type(value) ~= "table" then return nil end
    value = value[name]
  end
  return value
end

function border.probe(slots)
  if not pcall(unpack, failed, 1, slots) then error("stack overflow", 0) end
end

-- This closure also keeps the ffi library alive after it is hidden from scripts: boxed numbers need its tables.
function border.newLong(unsigned)
  return unsigned and ffi.new("uint64_t") or ffi.new("int64_t")
end

-- Endless recursion. LuaJIT checks its own stack but not the native one, which coroutines and some C functions overflow first.

local create, resume, running, gsub = coroutine.create, coroutine.resume, coroutine.running, string.gsub
local depthOf = setmetatable({}, { __mode = "k" })

local function limitedResume(thread, ...)
  local depth = (depthOf[running()] or 0) + 1
  if depth > 200 then return false, "stack overflow: too many nested coroutines" end
  if type(thread) == "thread" then depthOf[thread] = depth end
  return resume(thread, ...)
end
coroutine.resume = limitedResume

local function unwrapped(ok, ...)
  if not ok then error((...), 2) end
  return ...
end

function coroutine.wrap(f)
  local thread = create(f)
  return function(...) return unwrapped(limitedResume(thread, ...)) end
end

local function withRoom(f)
  return function(...)
    link.RequireRoom()
    return f(...)
  end
end

function string.gsub(text, pattern, replacement, most)
  if type(replacement) ~= "string" then link.RequireRoom() end
  return gsub(text, pattern, replacement, most)
end

-- Finalizers. An error in one is raised at any later allocation, even one made by the host, so scripts can't define their own.

newproxy = nil

-- Libraries keep the metatables of their objects in the registry. Scripts get a copy, so that they can't replace __gc.
local function closeMetatables()
  for name, meta in pairs(registry) do
    if type(name) == "string" and type(meta) == "table" and rawget(meta, "__gc") and meta.__metatable == nil then
      local copy = {}
      for key, value in pairs(meta) do copy[key] = value end
      if meta.__index == meta then meta.__index, copy.__index = copy, copy end
      meta.__metatable = copy
    end
  end
end
closeMetatables()

local getmetatable, rawMetatable, setRawMetatable = getmetatable, debug.getmetatable, debug.setmetatable

function debug.getmetatable(value)
  if type(value) == "userdata" then return getmetatable(value) end
  return rawMetatable(value)
end

function debug.setmetatable(value, meta)
  if type(value) == "userdata" then error("cannot change the metatable of a userdata", 2) end
  return setRawMetatable(value, meta)
end

function border.opener(open)
  return function(name)
    local module = open(name)
    closeMetatables()
    if name == "lpeg" then module.match = withRoom(module.match) end
    if name and loaded[name] == nil then loaded[name] = module end
    return module
  end
end

-- Source text only: a crafted precompiled chunk can take over the process.

local anyLoad, anyLoadFile, searchpath, package = load, loadfile, package.searchpath, package

function load(chunk, name, _, environment) return anyLoad(chunk, name, "t", environment) end
loadstring = load

function loadfile(name, _, environment) return anyLoadFile(name, "t", environment) end

local function chunkOf(file)
  local chunk, message = anyLoadFile(file, "t")
  return chunk or error(message, 0)
end

function dofile(name) return chunkOf(name)() end

package.loaders[2] = function(name)
  local file, tried = searchpath(name, package.path)
  return file and chunkOf(file) or tried
end

-- The JIT compiler

-- To report a failed trace to a listener, LuaJIT searches the stack for a Lua function. It runs off the stack's end when the function
-- that the host called has left by a tail call, so scripts can't attach listeners.
jit.attach = nil

local isCompiling, stopCompiling, instructionOf = jit.status, jit.off, require("jit.util").traceir

local function hasTrace() return instructionOf(1, 0) ~= nil end

local function trial()
  for _ = 1, 2000 do end
end

-- When LuaJIT finds no free addresses for machine code near its library, it flushes all traces and retries for ever, which is many times
-- slower than interpreting. That can begin whenever it needs more room, so this check runs in every frame, and turns the compiler off
-- when even a trivial loop leaves no trace.
function border.watchCompiler()
  if hasTrace() or not isCompiling() then return end
  trial()
  if not hasTrace() then stopCompiling() end
end
border.watchCompiler()

-- Output and exit go through the engine

function print(...)
  local texts = { ... }
  for i = 1, select("#", ...) do texts[i] = tostring(texts[i]) end
  link.Print(concat(texts, "\t"))
end

function os.exit() link.Quit() end

function border.finish()
  HostLink = nil
  -- Both modules give access to raw memory.
  for _, name in pairs { "ffi", "string.buffer" } do loaded[name], preload[name] = nil, nil end
end

return border
