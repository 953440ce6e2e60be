-- The base of script cells that build on Screens/Row.prefab. The host calls OnInit once, and UpdateView for each new `data`.
-- The data has `isChosen`, and the function `choose` for a click.

local Class = require "Class"

local Row = Class()

function Row:OnInit()
  self.elements.button.Clicked:Add(function() self.data.choose() end)
end

function Row:UpdateView()
  self.elements.chosen:SetActive(self.data.isChosen)
  self:Show(self.data)
end

return Row
