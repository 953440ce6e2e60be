-- The metatables of bound types and their objects. A member is looked up in the host on first use, and then cached.
-- The host's functions are unwrapped: they don't raise errors, but return the message as their second result.
local wrap, notes, find, toText, equal = ...
local error, rawset, setmetatable, type = error, rawset, setmetatable, type

-- The purposes that `find` takes, and the kinds that it returns. They must match BoundTypes.cs and Member.cs.
local READ, WRITE, READ_STATIC, WRITE_STATIC = 0, 1, 2, 3
local METHOD, CONSTANT = 0, 1

find, toText, equal = wrap(find), wrap(toText), wrap(equal)

local function note(handle) notes[#notes + 1] = handle end

local members = {}

-- Turns `class` into the table of the type with this number.
function members.class(class, number)
  local constants, getters, setters = {}, {}, {}
  local construct
  return setmetatable(class, {
    __metatable = false,
    __index = function(_, key)
      local constant, get = constants[key], getters[key]
      if constant ~= nil then return constant end
      local kind, results
      if not get then
        get, kind, results = find(number, key, READ_STATIC)
        if not get then error(kind, 2) end
        if kind == METHOD then return rawset(class, key, wrap(get, results))[key] end
        getters[key] = get
      end
      local value, message = get()
      if message then error(message, 2) end
      if kind == CONSTANT then constants[key] = value end
      return value
    end,
    __newindex = function(_, key, value)
      local set, message = setters[key], nil
      if not set then
        set, message = find(number, key, WRITE_STATIC)
        if not set then error(message, 2) end
        setters[key] = set
      end
      set, message = set(value)
      if message then error(message, 2) end
    end,
    __call = function(_, ...)
      if not construct then
        local raw, message = find(number, ".ctor", READ_STATIC)
        construct = raw and wrap(raw) or error(message, 2)
      end
      return construct(...)
    end,
  })
end

local function call(delegate, ...) return delegate:Invoke(...) end

-- The metatable for objects that show the members of the type with this number.
function members.metatable(number, isStruct, isDelegate)
  local methods, getters, setters = {}, {}, {}

  -- Looks a member up and caches it. Keys that aren't strings go to the indexer, which is cached under `true`.
  local function learn(known, key, purpose)
    local name = type(key) == "string" and key or true
    if known[name] then return known[name] end
    local raw, kind, results = find(number, name, purpose)
    if not raw then error(kind, 3) end
    if kind == METHOD and name ~= true then
      methods[name] = wrap(raw, results)
    else
      known[name] = raw
    end
    return known[name]
  end

  return {
    __metatable = false,
    __gc = note,
    __tostring = toText,
    __eq = isStruct and equal or nil,
    __call = isDelegate and call or nil,
    __index = function(object, key)
      local method = methods[key]
      if method then return method end
      local value, message
      if type(key) == "string" then
        local get = getters[key] or learn(getters, key, READ)
        if not get then return methods[key] end
        value, message = get(object)
      else
        value, message = learn(getters, key, READ)(object, key)
      end
      if message then error(message, 2) end
      return value
    end,
    __newindex = function(object, key, value)
      local _, message
      if type(key) == "string" then
        _, message = (setters[key] or learn(setters, key, WRITE))(object, value)
      else
        _, message = learn(setters, key, WRITE)(object, key, value)
      end
      if message then error(message, 2) end
    end,
  }
end

return members
