local Class = require "Class"
local Row = require "ui.Row"
local Servers = require "Servers"

local ServerRow = Class(Row)

function ServerRow:Show(data)
  local elements, server = self.elements, data.server
  local words, color = Servers.Status(server)
  self.gameObject.Name = server.serverName
  elements.name.Text = server.serverName
  elements.status.Text, elements.status.Color, elements.light.Color = words, color, color
  elements.uphold.Text = server.upholdText
  elements.uphold.Object:SetActive(not Servers.IsOpen(server))
end

return ServerRow
