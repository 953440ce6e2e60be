local Class = require "Class"
local Dictionary = require "Dictionary"
local Row = require "ui.Row"

local NoticeRow = Class(Row)

function NoticeRow:Show(data)
  local elements, notice = self.elements, data.notice
  self.gameObject.Name = "Notice" .. self.index + 1
  elements.head.Text = notice.shortHead or notice.head or ""
  elements.kind.Text = Dictionary.Text(data.kind)
  elements.date.Text = notice.date or ""
end

return NoticeRow
