-- The lists of the scene gallery/base-views. This module is a function, which is called when the screen has been switched on.

local WishCell = require "gallery/WishCell"

local TOP, BOTTOM = 1, 0
local WISHES = {
  "A calm crossing for the ferry", "That the plum tree bears again", "A letter from my brother", "Snow, but not before the harvest",
  "To win the boat race just once", "That grandmother's soup turns out right", "A roof that keeps the rain out",
}

local function showFigures(label, list)
  while Exists(label) do
    label.Text = ("Shown %d   ·   in the pool %d   ·   made %d   ·   destroyed %d"):format(
      list.contentPanel.ChildCount, list.objectPool.Transform.ChildCount, WishCell.made, WishCell.destroyed)
    coroutine.yield(0.1)
  end
end

local function openWishes(parts)
  local list, wishes, written = parts.Wishes, {}, 0

  local function remove(index)
    table.remove(wishes, index + 1) -- a cell's index counts from 0
    list:SetData(wishes)            -- the list has a copy of the table, so it must be notified
  end
  local function write()
    local wish = { text = WISHES[written % #WISHES + 1], remove = remove }
    wishes[#wishes + 1], written = wish, written + 1
    return wish
  end
  local function fill(count)
    wishes = {}
    for _ = 1, count do write() end
    list:SetData(wishes)
  end

  parts.Push.Clicked:Add(function()
    list:PushCell(write())
    list:SetPos(BOTTOM)
  end)
  parts.Refresh.Clicked:Add(function() list:Refresh() end)
  parts.Top.Clicked:Add(function() list:SetPos(TOP) end)
  parts.Clear.Clicked:Add(function() fill(0) end)
  parts.Fill.Clicked:Add(function() fill(12) end)
  fill(6)
  Routine.Start(showFigures, parts.Figures, list)
end

return function()
  local parts = _G_LuaView -- at once: the next screen overwrites it
  openWishes(parts)
  parts.Lamps:SetData { { oil = 3 }, {}, { oil = 5 } }
  parts.Redraw.Clicked:Add(function() parts.Lamps:Refresh() end)
end
