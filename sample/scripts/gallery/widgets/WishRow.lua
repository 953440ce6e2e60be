-- A row of the loop lists in the scene gallery/widgets. Its datum is a number.

local Numbers = require "gallery/widgets/Numbers"

local WISHES = {
  "A calm crossing for the ferry", "That the plum tree bears again", "A letter from my brother", "Snow, but not before the harvest",
  "To win the boat race just once", "That grandmother's soup turns out", "A roof that keeps the rain out",
}

local WishRow = {}
WishRow.__index = WishRow

function WishRow:new() return setmetatable({}, self) end

function WishRow:UpdateView()
  self.elements.Number.Text = "No. " .. Numbers.Grouped(self.data)
  self.elements.Wish.Text = WISHES[self.data % #WISHES + 1]
end

return WishRow
