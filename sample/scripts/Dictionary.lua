-- All that the player reads, by key. It is the table that the host reads too: tables/SDDict.txt.

local cjson = require "cjson"

local PATH = "json/SDDict.txt"

local Dictionary = {}

local rows

-- The host calls this after the scripts' start, for the labels that name a key in their template.
function SDDict_All()
  if not rows then
    rows = cjson.decode(KZ.ResourcesLoad.LoadObject(PATH).Text)
    KZ.ResourcesLoad.UnuseAsset(PATH)
  end
  return rows
end

-- The further arguments take the places of {0}, {1} and so on. A text that is missing shows as its key.
function Dictionary.Text(key, ...)
  local row, values = SDDict_All()[key], { ... }
  return ((row and row.CHS or key):gsub("{(%d+)}", function(place) return values[place + 1] end))
end

return Dictionary
