-- Message bodies in Thrift's binary protocol. A struct is a table of values by field id:
--
--   local bytes = Thrift.encode { [1] = "Ann", [2] = Thrift.as("i64", 7), [3] = Thrift.list("bool", { true }) }
--   local fields = Thrift.decode(bytes)        --> { "Ann", 7, { true } }
--
-- Unless it is marked, a text is a string, a boolean a bool, a number an i32 and a table a struct.
-- What is read is plain: lists and sets are arrays, maps are tables. An i64 is a number, exact below 2^53.

local Thrift = {}

local CODES = { bool = 2, byte = 3, double = 4, i16 = 6, i32 = 8, i64 = 10, string = 11, struct = 12, map = 13, set = 14, list = 15 }
local WIDTHS = { byte = 1, i16 = 2, i32 = 4, i64 = 8 }
local UNMARKED = { boolean = "bool", number = "i32", string = "string", table = "struct" }
local DEEPEST = 64
local MOST_VALUES = 200000 -- in one message: a small deflated one can hold millions of empty structs

local KINDS = {}
for kind, code in pairs(CODES) do KINDS[code] = kind end

local Marked = {}

function Thrift.as(kind, value) return setmetatable({ kind = kind, value = value }, Marked) end

local function container(kind, value, itemKind, keyKind)
  return setmetatable({ kind = kind, value = value, itemKind = itemKind, keyKind = keyKind }, Marked)
end

function Thrift.list(itemKind, items) return container("list", items, itemKind) end
function Thrift.set(itemKind, items) return container("set", items, itemKind) end
function Thrift.map(keyKind, itemKind, entries) return container("map", entries, itemKind, keyKind) end

-- Writing

-- Division rounds down, so a negative number comes out as its two's complement.
local function bigEndian(number, width)
  local bytes = {}
  for i = width, 1, -1 do
    bytes[i] = number % 256
    number = math.floor(number / 256)
  end
  return string.char(unpack(bytes))
end

local function doubleBytes(number)
  local sign = (number < 0 or 1 / number < 0) and 2048 or 0
  local size, exponent, fraction = math.abs(number), 0, 0
  if size ~= size or size == math.huge then
    exponent, fraction = 2047, size ~= size and 2 ^ 51 or 0
  elseif size >= 2 ^ -1022 then
    local mantissa, power = math.frexp(size)
    exponent, fraction = power + 1022, (mantissa * 2 - 1) * 2 ^ 52
  else
    fraction = math.ldexp(size, 1074)
  end
  return bigEndian((sign + exponent) * 16 + math.floor(fraction / 2 ^ 48), 2) .. bigEndian(fraction, 6)
end

local function code(kind) return string.char(CODES[kind] or error("Thrift has no kind " .. tostring(kind))) end

-- Equal tables give equal bytes.
local function sortedKeys(entries)
  local keys = {}
  for key in pairs(entries) do keys[#keys + 1] = key end
  if type(keys[1]) == "number" or type(keys[1]) == "string" then table.sort(keys) end
  return keys
end

local function kindOf(value) return getmetatable(value) == Marked and value.kind or UNMARKED[type(value)] end

local function write(out, kind, value)
  local mark = getmetatable(value) == Marked and value
  if mark then value = mark.value end
  local width = WIDTHS[kind]
  if width then
    local limit = 2 ^ (8 * width - 1)
    if value % 1 ~= 0 or value < -limit or value >= limit then error(value .. " is no " .. kind) end
    table.insert(out, bigEndian(value, width))
  elseif kind == "bool" then table.insert(out, value and "\1" or "\0")
  elseif kind == "double" then table.insert(out, doubleBytes(value))
  elseif kind == "string" then table.insert(out, bigEndian(#value, 4) .. value)
  elseif kind == "struct" then
    for _, id in ipairs(sortedKeys(value)) do
      local fieldKind = kindOf(value[id])
      table.insert(out, code(fieldKind) .. bigEndian(id, 2))
      write(out, fieldKind, value[id])
    end
    table.insert(out, "\0")
  elseif kind == "map" then
    local keys = sortedKeys(value)
    table.insert(out, code(mark.keyKind) .. code(mark.itemKind) .. bigEndian(#keys, 4))
    for _, key in ipairs(keys) do
      write(out, mark.keyKind, key)
      write(out, mark.itemKind, value[key])
    end
  else
    table.insert(out, code(mark.itemKind) .. bigEndian(#value, 4))
    for _, item in ipairs(value) do write(out, mark.itemKind, item) end
  end
end

function Thrift.encode(fields)
  local out = {}
  write(out, "struct", fields)
  return table.concat(out)
end

-- Reading

local function take(from, count)
  if count < 0 or from.used + count > #from.bytes then error("the body ends inside a value") end
  from.used = from.used + count
  return from.bytes:sub(from.used - count + 1, from.used)
end

local function unsigned(bytes, number)
  for i = 1, #bytes do number = number * 256 + bytes:byte(i) end
  return number
end

local function readWhole(from, width)
  local bytes = take(from, width)
  return unsigned(bytes, bytes:byte(1) > 127 and -1 or 0)
end

local function readDouble(from)
  local head = unsigned(take(from, 2), 0)
  local sign, exponent, fraction = head > 32767 and -1 or 1, math.floor(head / 16) % 2048, unsigned(take(from, 6), head % 16)
  if exponent == 2047 then return fraction == 0 and sign * math.huge or 0 / 0 end
  return sign * (exponent == 0 and math.ldexp(fraction, -1074) or math.ldexp(fraction + 2 ^ 52, exponent - 1075))
end

local function readCount(from)
  local count = readWhole(from, 4)
  return count >= 0 and count or error("a count of " .. count)
end

local function read(from, kindCode, depth)
  from.values = from.values + 1
  if from.values > MOST_VALUES then error("more than " .. MOST_VALUES .. " values") end
  local kind = KINDS[kindCode] or error("Thrift has no kind " .. kindCode)
  if WIDTHS[kind] then return readWhole(from, WIDTHS[kind]) end
  if kind == "bool" then return readWhole(from, 1) == 1 end
  if kind == "double" then return readDouble(from) end
  if kind == "string" then return take(from, readCount(from)) end

  if depth > DEEPEST then error("a value lies too deep") end
  local result, first = {}, readWhole(from, 1)
  if kind == "struct" then
    while first ~= 0 do
      local id = readWhole(from, 2)
      result[id] = read(from, first, depth + 1)
      first = readWhole(from, 1)
    end
  elseif kind == "map" then
    local second = readWhole(from, 1)
    for _ = 1, readCount(from) do
      local key = read(from, first, depth + 1)
      result[key] = read(from, second, depth + 1)
    end
  else
    for i = 1, readCount(from) do result[i] = read(from, first, depth + 1) end
  end
  return result
end

-- Raises an error when the bytes are no struct.
function Thrift.decode(bytes) return read({ bytes = bytes, used = 0, values = 0 }, CODES.struct, 1) end

return Thrift
