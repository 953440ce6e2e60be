-- The tab "Lists" of the scene gallery/widgets. The lists' data are plain numbers, which their cells draw.

local Numbers = require "gallery/widgets/Numbers"

local MANY, FEW, MORE = 100000, 20, 10

local function livingCells(content)
  local living = 0
  for index = 0, content.ChildCount - 1 do
    if content:GetChild(index).Object.Active then living = living + 1 end
  end
  return living
end

local function openWishes(list, parts)
  local count = MANY
  list:AppendData(Numbers.Range(1, MANY), false)
  parts.Top.Clicked:Add(function() list:ScrollToTopImmediate() end)
  parts.Middle.Clicked:Add(function() list:SetVerticalNormalizedPosition(0.5) end)
  parts.End.Clicked:Add(function() list:ScrollToBottomImmediate() end)
  parts.Ten.Clicked:Add(function()
    count = 10
    list:RefreshData(Numbers.Range(1, count))
  end)
  return function() return count, list.content end
end

local function openLanterns(list, parts)
  list:AppendData(Numbers.Range(1, MANY), true)
  parts.Jump.Clicked:Add(function() list:MoveToTargetIndex(MANY / 2, 0) end)
  parts.Glide.Clicked:Add(function() list:MoveToTargetIndex(1, 1) end)
  return function() return MANY, list.Transform end
end

-- Pulling the list past its end calls the action once; the list doesn't call it again until the load is finished.
local function openLetters(list)
  local count = FEW
  list:AppendData(Numbers.Range(1, count), false)
  list.startLoadingAction = function()
    Routine.Start(function()
      coroutine.yield(1)
      if not Exists(list) then return end
      list:AppendData(Numbers.Range(count + 1, count + MORE), false)
      count = count + MORE
      list:FinishLoading()
    end)
  end
  return function() return count, list.content end
end

local function openBoats(list)
  list:AppendData(Numbers.Range(1, MANY), false)
  return function() return MANY, list.content end
end

return function()
  local parts = _G_LuaView -- at once: the next view overwrites it
  local counts = {
    [parts.WishesTold] = openWishes(parts.Wishes, parts),
    [parts.LanternsTold] = openLanterns(parts.Lanterns, parts),
    [parts.LettersTold] = openLetters(parts.Letters),
    [parts.BoatsTold] = openBoats(parts.Boats),
  }
  Routine.Start(function()
    while Exists(parts.WishesTold) do
      for label, count in pairs(counts) do
        local items, content = count()
        label.Text = ("%s items in %d cells"):format(Numbers.Grouped(items), livingCells(content))
      end
      coroutine.yield(0.1)
    end
  end)
end
