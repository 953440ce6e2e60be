-- One line over everything, which disappears by itself.

local Class = require "Class"
local View = require "ui.View"

local SECONDS = 3.5

local Toast = Class(View, { template = "Screens/Toast.prefab", canvas = "top" })

local last

function Toast:OnOpen(text)
  self.elements.text.Text = text
  KZ.ITweenHelper.CreateTimeout(self.gameObject, function() self:Close() end, SECONDS)
end

function Toast.Show(text)
  if last then last:Destroy() end
  last = Toast:Open(text)
end

return Toast
