local Lists = {}

-- A list of the host, which counts from 0 and may be nil, as a table.
function Lists.ToTable(list)
  local items = {}
  for number = 1, list and list.Count or 0 do items[number] = list[number - 1] end
  return items
end

return Lists
