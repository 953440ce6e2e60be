-- The list of servers. A click chooses one and closes it.

local Class = require "Class"
local Dialog = require "ui.Dialog"
local Servers = require "Servers"

local ServerDialog = Class(Dialog, { template = "Title/ServerDialog.prefab" })

-- `changed` is called when the choice has changed.
function ServerDialog:OnOpen(changed)
  local rows, all = {}, Servers.All()
  for number, server in ipairs(all) do
    local isChosen = server == Servers.Chosen()
    rows[number] = { server = server, isChosen = isChosen, choose = function()
      Servers.Choose(server)
      self:Close()
      if not isChosen then changed() end
    end }
    if isChosen and #all > 1 then self.elements.list:SetPos((#all - number) / (#all - 1)) end
  end
  self.elements.list:SetData(rows)
end

return ServerDialog
