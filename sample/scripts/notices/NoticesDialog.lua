-- The game's events and the operator's news, as the hot update has fetched them: their list, and beside it the one that is read.

local Class = require "Class"
local Dialog = require "ui.Dialog"
local Lists = require "Lists"

local NoticesDialog = Class(Dialog, { template = "Notices/NoticesDialog.prefab" })

function NoticesDialog:OnOpen()
  self.rows = {}
  for _, event in ipairs(Lists.ToTable(KZ.Utils.GetGameAnnouncementList())) do self:Add(event, "_NOTICES_EVENT", event.imageUrl, nil) end
  for _, news in ipairs(Lists.ToTable(KZ.Utils.GetAnnouncementList())) do self:Add(news, "_NOTICES_NEWS", nil, news.signor) end
  self.elements.list:SetData(self.rows)
  if self.rows[1] then self:Read(self.rows[1]) else self.elements.none:SetActive(true) end
end

-- Any text of a notice may be missing.
function NoticesDialog:Add(notice, kind, picture, signature)
  local row = { notice = notice, kind = kind, picture = picture or "", signature = signature or "", isChosen = false }
  function row.choose() self:Read(row) end
  table.insert(self.rows, row)
end

function NoticesDialog:Read(chosen)
  if chosen.isChosen then return end
  for _, row in ipairs(self.rows) do row.isChosen = row == chosen end
  self.elements.list:Refresh()
  self.elements.page:SetData({ chosen })
  self.elements.page:SetPos(1)
end

return NoticesDialog
