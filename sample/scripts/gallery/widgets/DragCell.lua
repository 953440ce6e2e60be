-- An item that can be dragged, in both lists of the tab "Drag". The components on the cells hand its datum on by themselves.

local DragCell = {}
DragCell.__index = DragCell

function DragCell:new() return setmetatable({}, self) end

function DragCell:OnInit()
  self.elements.Drag.onBeginDrag = function(copy, item) item.onBegin(item) end
  self.elements.Drag.onEndDrag = function() self.data.onEnd() end
end

function DragCell:UpdateView()
  self.elements.Picture.Sprite = self.data.picture
  self.elements.Name.Text = self.data.name
end

return DragCell
