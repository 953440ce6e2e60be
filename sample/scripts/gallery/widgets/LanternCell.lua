-- A numbered picture in the lists of the scene gallery/widgets. The icon loads it by its path, and keeps it while the path stays the same.

local Numbers = require "gallery/widgets/Numbers"

local ICONS = { "lantern", "lantern", "boat", "lantern", "letter" }

local LanternCell = {}
LanternCell.__index = LanternCell

function LanternCell:new() return setmetatable({}, self) end

function LanternCell:UpdateView()
  self.elements.Icon.ImagePath = "BundleResources/UI/ChatIcon/" .. ICONS[self.data % #ICONS + 1]
  self.elements.Number.Text = Numbers.Grouped(self.data)
end

return LanternCell
