-- Who is signed in, and the way back to the title.

local Class = require "Class"
local Dialog = require "ui.Dialog"
local Dictionary = require "Dictionary"
local Player = require "Player"
local Servers = require "Servers"
local Toast = require "ui.Toast"

local AccountDialog = Class(Dialog, { template = "Menu/AccountDialog.prefab" })

function AccountDialog:OnOpen()
  local elements = self.elements
  elements.user.Text = Player.userId
  elements.device.Text = KZ.Utils.GetUniqueDeviceID()
  elements.server.Text = Servers.Chosen().serverName
  self:OnClick(elements.signOut, self.SignOut)
end

function AccountDialog:SignOut()
  self.elements.signOut.Interactable = false
  Player.SignOut(function()
    Toast.Show(Dictionary.Text("_ACCOUNT_SIGN_OUT_FAILED"))
    if self:IsOpen() then self.elements.signOut.Interactable = true end
  end)
end

return { order = 800, title = "Account", icon = "IconIdCard", open = function() AccountDialog:Open() end }
