-- Vector2, Vector3 and Vector4, with the arithmetic that is faster in Lua than through a call to the host.
local ValueType = require "HostValueType"
local setmetatable, type, sqrt, min, max = setmetatable, type, math.sqrt, math.min, math.max

-- Vectors that lie closer together count as equal, as in the engine.
local NearlyEqual = 1e-5

local function LerpUnclamped(from, to, share) return from + (to - from) * share end
local function Lerp(from, to, share) return LerpUnclamped(from, to, min(max(share, 0), 1)) end

-- Defines a vector type with every member that can be derived from its sum, difference, scaling and dot product.
local function Vector(name, fields, directions, construct, Dot, times)
  local class, constants, get = ValueType(name, fields, construct)
  class.Dot, class.Lerp, class.LerpUnclamped = Dot, Lerp, LerpUnclamped

  function constants.Zero() return class() end
  function constants.One() return class(1, 1, 1, 1) end
  for direction, v in pairs(directions) do
    constants[direction] = function() return class(v[1], v[2], v[3]) end
  end

  function get.LengthSquared(v) return Dot(v, v) end
  function get.Length(v) return sqrt(Dot(v, v)) end

  function get.Normalized(v)
    local length = sqrt(Dot(v, v))
    return length > NearlyEqual and v / length or class()
  end

  function class.Normalize(v)
    local unit = get.Normalized(v)
    for _, field in ipairs(fields) do v[field] = unit[field] end
  end

  function class.Distance(a, b) return get.Length(a - b) end
  function class.__eq(a, b) return get.LengthSquared(a - b) < NearlyEqual * NearlyEqual end
  function class.__unm(v) return class() - v end

  function class.__mul(a, b)
    if type(a) == "number" then a, b = b, a end
    if type(b) ~= "number" then error("a " .. name .. " can be multiplied by a number only", 2) end
    return times(class, a, b)
  end

  return class
end

local function new2(class, x, y) return setmetatable({ x = x or 0, y = y or 0 }, class) end
local V2 = Vector("Vector2", { "x", "y" },
  { Up = { 0, 1 }, Down = { 0, -1 }, Left = { -1, 0 }, Right = { 1, 0 } },
  new2,
  function(a, b) return a.x * b.x + a.y * b.y end,
  function(class, v, n) return new2(class, v.x * n, v.y * n) end)

function V2.__add(a, b) return new2(V2, a.x + b.x, a.y + b.y) end
function V2.__sub(a, b) return new2(V2, a.x - b.x, a.y - b.y) end
function V2.__div(v, n) return new2(V2, v.x / n, v.y / n) end

local function new3(class, x, y, z) return setmetatable({ x = x or 0, y = y or 0, z = z or 0 }, class) end
local V3 = Vector("Vector3", { "x", "y", "z" },
  { Up = { 0, 1 }, Down = { 0, -1 }, Left = { -1, 0 }, Right = { 1, 0 }, Forward = { 0, 0, 1 }, Back = { 0, 0, -1 } },
  new3,
  function(a, b) return a.x * b.x + a.y * b.y + a.z * b.z end,
  function(class, v, n) return new3(class, v.x * n, v.y * n, v.z * n) end)

function V3.__add(a, b) return new3(V3, a.x + b.x, a.y + b.y, a.z + b.z) end
function V3.__sub(a, b) return new3(V3, a.x - b.x, a.y - b.y, a.z - b.z) end
function V3.__div(v, n) return new3(V3, v.x / n, v.y / n, v.z / n) end
function V3.Cross(a, b) return new3(V3, a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x) end

local function new4(class, x, y, z, w) return setmetatable({ x = x or 0, y = y or 0, z = z or 0, w = w or 0 }, class) end
local V4 = Vector("Vector4", { "x", "y", "z", "w" }, {},
  new4,
  function(a, b) return a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w end,
  function(class, v, n) return new4(class, v.x * n, v.y * n, v.z * n, v.w * n) end)

function V4.__add(a, b) return new4(V4, a.x + b.x, a.y + b.y, a.z + b.z, a.w + b.w) end
function V4.__sub(a, b) return new4(V4, a.x - b.x, a.y - b.y, a.z - b.z, a.w - b.w) end
function V4.__div(v, n) return new4(V4, v.x / n, v.y / n, v.z / n, v.w / n) end
