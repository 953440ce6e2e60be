-- What the party carries. It lasts as long as the scripts. Items are rows of SDItemProps.

local Rows = require "Rows"

local Bag = {}

local counts = { ["1"] = 2, ["2"] = 2, ["3"] = 2, ["4"] = 2 }

function Bag.Count(id) return counts[id] or 0 end

function Bag.Add(id, count) counts[id] = Bag.Count(id) + count end

-- The ids of what is left, in the order of their numbers.
function Bag.Items()
  local ids = {}
  for id in pairs(Rows "SDItemProps") do
    if Bag.Count(id) > 0 then ids[#ids + 1] = id end
  end
  table.sort(ids, function(a, b) return tonumber(a) < tonumber(b) end)
  return ids
end

-- For an image that shows the item.
function Bag.Icon(id) return KZ.ResourcesLoad.LoadObject(Rows("SDItemProps")[id].Icon, Engine.Sprite) end

return Bag
