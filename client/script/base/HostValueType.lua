-- Creates the global table for one of the engine's small structs. It is the metatable of the struct's values, which are plain
-- tables of fields. Members that aren't defined in Lua fall back to the host's, so names and results match the engine's.
--
-- Returns the type, its three tables of properties (static ones, getters and setters), and the host's type.
local HostType, rawget, rawset = HostLink.Type, rawget, rawset

return function(name, fields, construct)
  local host = HostType(name)
  local class, constants, getters, setters = {}, {}, {}, {}

  -- A field that holds nil, like the collider of a ray that hit nothing, can still be read and written.
  for _, field in ipairs(fields) do
    getters[field] = function() return nil end
    setters[field] = function(value, content) rawset(value, field, content) end
  end

  function class.__index(value, key)
    local get = getters[key]
    if get then return get(value) end
    return class[key]
  end

  function class.__newindex(value, key, content)
    local set = setters[key] or error(name .. " has no member " .. tostring(key) .. " that can be set", 2)
    set(value, content)
  end

  function class.__eq(a, b)
    for _, field in ipairs(fields) do
      if a[field] ~= b[field] then return false end
    end
    return true
  end

  function class.__tostring(value) return host.ToString(value) end

  _G[name] = setmetatable(class, {
    __call = construct or function(_, ...) return host(...) end,
    -- Constants aren't cached: values are mutable, so each use of Vector3.Zero gets a new one.
    __index = function(_, key)
      local make = constants[key]
      if make then return make() end
      return host[key]
    end,
  })
  return class, constants, getters, setters, host
end
