-- The engine's small structs. They are copied between host and Lua: changing transform.Position.x changes only a copy.
local ValueType = require "HostValueType"
require "HostVectors"

local Vector3, setmetatable, getmetatable, type = Vector3, setmetatable, getmetatable, type
local Cross = Vector3.Cross

do
  local Quaternion, _, get, set, host = ValueType("Quaternion", { "x", "y", "z", "w" }, function(class, x, y, z, w)
    return setmetatable({ x = x or 0, y = y or 0, z = z or 0, w = w or 0 }, class)
  end)

  function Quaternion.Dot(a, b) return a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w end
  function Quaternion.Inverse(a) return Quaternion(-a.x, -a.y, -a.z, a.w) end
  function Quaternion.__eq(a, b) return Quaternion.Dot(a, b) > 1 - 1e-6 end

  -- Times a quaternion: the combined rotation, the right one applied first. Times a vector: the rotated vector.
  function Quaternion.__mul(a, b)
    if getmetatable(b) == Quaternion then
      return Quaternion(
        a.w * b.x + a.x * b.w + a.y * b.z - a.z * b.y,
        a.w * b.y + a.y * b.w + a.z * b.x - a.x * b.z,
        a.w * b.z + a.z * b.w + a.x * b.y - a.y * b.x,
        a.w * b.w - a.x * b.x - a.y * b.y - a.z * b.z)
    end
    local turn = Cross(a, b) * 2
    return b + turn * a.w + Cross(a, turn)
  end

  function get.Normalized(q) return host.get_Normalized(q) end
  function get.EulerAngles(q) return host.get_EulerAngles(q) end

  function set.EulerAngles(q, degrees)
    local turned = host.Euler(degrees)
    q.x, q.y, q.z, q.w = turned.x, turned.y, turned.z, turned.w
  end
end

do
  local Color = ValueType("Color", { "r", "g", "b", "a" }, function(class, r, g, b, a)
    return setmetatable({ r = r or 0, g = g or 0, b = b or 0, a = a or r and 1 or 0 }, class)
  end)

  function Color.__add(a, b) return Color(a.r + b.r, a.g + b.g, a.b + b.b, a.a + b.a) end
  function Color.__sub(a, b) return Color(a.r - b.r, a.g - b.g, a.b - b.b, a.a - b.a) end
  function Color.__eq(a, b) return Vector4(a.r, a.g, a.b, a.a) == Vector4(b.r, b.g, b.b, b.a) end

  function Color.__mul(a, b)
    if type(b) == "number" then return Color(a.r * b, a.g * b, a.b * b, a.a * b) end
    return Color(a.r * b.r, a.g * b.g, a.b * b.b, a.a * b.a)
  end

  -- The vector functions use only operators, so they work for colours too.
  Color.Lerp, Color.LerpUnclamped = Vector3.Lerp, Vector3.LerpUnclamped
end

do
  local Bounds, _, get, set, host = ValueType("Bounds", { "center", "extents" })

  function get.Min(box) return box.center - box.extents end
  function get.Max(box) return box.center + box.extents end
  function get.Size(box) return box.extents * 2 end
  function set.Size(box, size) box.extents = size / 2 end

  function Bounds.Encapsulate(box, other)
    local min, max = other, other
    if getmetatable(other) == Bounds then min, max = other.Min, other.Max end
    local around = host.MinMax(Vector3.Min(box.Min, min), Vector3.Max(box.Max, max))
    box.center, box.extents = around.center, around.extents
  end
end

local Ray = ValueType("Ray", { "origin", "direction" })
function Ray.PointAt(ray, distance) return ray.origin + ray.direction * distance end

ValueType("Plane", { "normal", "distance" })
ValueType("LayerMask", { "value" })
ValueType("RayHit", { "Collider", "Point", "Normal", "Distance" })
ValueType("Pointer", { "Id", "Position", "Phase" })
