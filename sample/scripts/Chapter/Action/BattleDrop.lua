-- The script cell of an item among the drops.

local Bag = require "skirmish.Bag"
local Class = require "Class"
local Rows = require "Rows"

local BattleDrop = Class()

function BattleDrop:UpdateView()
  local elements, row = self.elements, Rows("SDItemProps")[self.data.id]
  elements.icon.Sprite = Bag.Icon(self.data.id)
  elements.name.Text = row.Name
  elements.count.Text = "×" .. self.data.count
end

return BattleDrop
