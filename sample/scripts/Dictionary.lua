-- All that the player reads, by key. It is the table that the host reads too: tables/SDDict.txt.

local Rows = require "Rows"

local Dictionary = {}

-- The host calls this after the scripts' start, for the labels that name a key in their template.
function SDDict_All() return Rows("SDDict") end

-- The further arguments take the places of {0}, {1} and so on. A text that is missing shows as its key.
function Dictionary.Text(key, ...)
  local row, values = SDDict_All()[key], { ... }
  return ((row and row.CHS or key):gsub("{(%d+)}", function(place) return values[place + 1] end))
end

return Dictionary
