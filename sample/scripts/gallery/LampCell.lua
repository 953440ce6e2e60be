-- A cell of the gallery that fails for a lamp without oil. Its neighbours are drawn all the same.

local LampCell = {}
LampCell.__index = LampCell

function LampCell:new() return setmetatable({}, self) end

function LampCell:UpdateView()
  self.elements.Caption.Text = "burns " .. self.data.oil .. " hours"
  self.elements.Paper.Color = Color.White
end

return LampCell
