-- The module "bitwise": like "bit", but its results are unsigned (0 to 2^32 - 1), as flags and checksums are usually written.
local bit = require "bit"

local function unsigned(operation)
  return function(...) return operation(...) % 2 ^ 32 end
end

-- A shift by 32 or more gives 0; "bit" alone would take the count modulo 32.
local function shift(value, left)
  if left >= 32 or left <= -32 then return 0 end
  return left >= 0 and bit.lshift(value, left) or bit.rshift(value, -left)
end

package.loaded.bitwise = {
  band = unsigned(bit.band),
  bor = unsigned(bit.bor),
  bxor = unsigned(bit.bxor),
  bnot = unsigned(bit.bnot),
  lshift = unsigned(shift),
  rshift = unsigned(function(value, count) return shift(value, -count) end),
  arshift = unsigned(function(value, count) return count < 0 and shift(value, -count) or bit.arshift(value, math.min(count, 31)) end),
}
