-- A view for templates that build on Screens/Dialog.prefab. It blocks what lies beneath, and closes by its button and the back key.

local Class = require "Class"
local View = require "ui.View"

local Dialog = Class(View)

-- While it fades only the veil takes clicks, so the second half of a double click does nothing.
local function attend(self)
  while self:IsOpen() do
    self.elements.card.CatchesPointer = self.group.Alpha == 1
    coroutine.yield()
  end
end

function Dialog:Wire()
  self:OnClick(self.elements.close, self.Close)
  self:OnBackKey(self.Close)
  Routine.Start(attend, self)
end

function Dialog:Close()
  if self:IsOpen() then self.elements.card.CatchesPointer = false end
  View.Close(self)
end

return Dialog
