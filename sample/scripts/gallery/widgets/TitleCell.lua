-- A cell that shows the title of its datum, and calls its function "tap" when it is tapped.

local TitleCell = {}
TitleCell.__index = TitleCell

function TitleCell:new() return setmetatable({}, self) end

function TitleCell:OnInit()
  self.elements.Tap.Clicked:Add(function() self.data.tap(self.data.title) end)
end

function TitleCell:UpdateView() self.elements.Title.Text = self.data.title end

return TitleCell
