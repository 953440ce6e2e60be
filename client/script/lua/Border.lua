-- The Lua half of the border to the host: the first thing a state runs. Whatever may raise an error is done here, never in C#.
local ffi = require "ffi"
local error, pcall, rawget, select, tostring, type, unpack, pairs = error, pcall, rawget, select, tostring, type, unpack, pairs
local concat, gmatch, traceback = table.concat, string.gmatch, debug.traceback
local globals, registry, loaded, preload = _G, debug.getregistry(), package.loaded, package.preload

-- What the base files and the host hand each other; a global until the start step.
local link = {}
HostLink = link

local border = { link = link }

-- Errors

-- What a host function returns in place of raising an error, with the message and its level behind it.
local failed = {}
border.failed = failed

local function checked(...)
  if failed == ... then error(select(2, ...)) end
  return ...
end

-- It returns exactly what the host's function returns; that goes quicker where the count is known.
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

-- What the host asks for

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

-- Through this function the library stays alive after scripts have lost it: boxed numbers need its tables.
function border.newLong(unsigned)
  return unsigned and ffi.new("uint64_t") or ffi.new("int64_t")
end

-- Endless recursion. LuaJIT watches its own stack but not the machine's, which coroutines and some C functions use up first.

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

-- Finalisers. An error in one comes out at any later allocation, also at one of the host, so scripts get none of their own.

newproxy = nil

-- Libraries keep the metatables of their objects in the registry. Scripts see a copy.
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

-- Source text only: a crafted precompiled chunk takes over the process.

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

-- The compiler

-- To tell a listener of a failed trace LuaJIT looks for a Lua function on the stack, and runs off the stack's end when the one
-- that the host called has left by a tail call.
jit.attach = nil

local isCompiling, stopCompiling, instructionOf = jit.status, jit.off, require("jit.util").traceir

local function hasTrace() return instructionOf(1, 0) ~= nil end

local function trial()
  for _ = 1, 2000 do end
end

-- When LuaJIT finds no free addresses near its library for machine code, it drops all traces and tries again for ever, at many times the
-- cost of not compiling. That can begin whenever it needs more room, so this runs in each frame.
function border.watchCompiler()
  if hasTrace() or not isCompiling() then return end
  trial()
  if not hasTrace() then stopCompiling() end
end
border.watchCompiler()

-- The process is the engine's

function print(...)
  local texts = { ... }
  for i = 1, select("#", ...) do texts[i] = tostring(texts[i]) end
  link.Print(concat(texts, "\t"))
end

function os.exit() link.Quit() end

function border.finish()
  HostLink = nil
  -- Both hand out raw memory.
  for _, name in pairs { "ffi", "string.buffer" } do loaded[name], preload[name] = nil, nil end
end

return border
