-- Class(base, members) makes a class; both may be left out. Its `new` is the one that the host calls for a script cell.

local function new(class) return setmetatable({}, class) end

return function(base, members)
  local class = members or {}
  class.__index, class.new = class, new
  return setmetatable(class, base)
end
