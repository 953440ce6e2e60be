-- A server's row on the tab "Helpers". The component beside it looks the server up and gives it to the cell.

local ServerCell = {}
ServerCell.__index = ServerCell

function ServerCell:new() return setmetatable({}, self) end

function ServerCell:UpdateView()
  self.elements.Address.Text = self.data.loginHost .. ":" .. self.data.loginPort
end

return ServerCell
