-- The script cell of an item in the battle's bag, to tap or to drag. UIBattleBag.lua makes its data.

local Class = require "Class"

local BagItem = Class()

function BagItem:OnInit()
  self.elements.button.Clicked:Add(function() self.data.pick() end)
  self.elements.drag.onBeginDrag = function() self.data.beginDrag() end
  self.elements.drag.onEndDrag = function() self.data.endDrag() end -- no onPointerExit follows a drop
end

function BagItem:UpdateView()
  local elements, data = self.elements, self.data
  self.gameObject.Name = data.item.sdItemProps.Name
  elements.icon.Sprite = data.icon
  elements.count.Text = tostring(data.count)
  elements.picked:SetActive(data.isPicked)
end

return BagItem
