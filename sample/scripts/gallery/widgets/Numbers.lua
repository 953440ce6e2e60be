-- How the lists of the scene gallery/widgets write their numbers.

local Numbers = {}

-- 73204 becomes "73,204".
function Numbers.Grouped(number)
  local text, changed = ("%d"):format(number), nil
  repeat text, changed = text:gsub("^(%d+)(%d%d%d)", "%1,%2") until changed == 0
  return text
end

-- The table { from, from + 1, ..., to }.
function Numbers.Range(from, to)
  local numbers = {}
  for number = from, to do numbers[#numbers + 1] = number end
  return numbers
end

return Numbers
