-- A row of the gallery's list. One instance serves many wishes in turn, and counts the calls that it gets.

local WishCell = { made = 0, destroyed = 0 }
WishCell.__index = WishCell

function WishCell:new()
  self.made = self.made + 1
  return setmetatable({ number = self.made, inits = 0, draws = 0, recycles = 0 }, self)
end

-- Once, so this is the place for listeners. They read self.data and self.index when they are called.
function WishCell:OnInit()
  self.inits = self.inits + 1
  self.elements.Remove.Clicked:Add(function() self.data.remove(self.index) end)
end

function WishCell:UpdateView()
  self.draws = self.draws + 1
  local parts = self.elements
  parts.Number.Text = tostring(self.index)
  parts.Wish.Text = self.data.text
  parts.Calls.Text = ("cell %d   ·   OnInit %d   ·   UpdateView %d   ·   OnRecycle %d"):format(self.number, self.inits, self.draws, self.recycles)
end

function WishCell:OnRecycle()
  self.recycles = self.recycles + 1
end

function WishCell:OnDestroy()
  WishCell.destroyed = WishCell.destroyed + 1
end

return WishCell
