-- Rows(name) returns the rows of a design table by their keys, decoded once from the file that the host reads too.

local cjson = require "cjson"

local tables = {}

return function(name)
  if not tables[name] then
    local path = "json/" .. name .. ".txt"
    tables[name] = cjson.decode(KZ.ResourcesLoad.LoadObject(path).Text)
    KZ.ResourcesLoad.UnuseAsset(path)
  end
  return tables[name]
end
