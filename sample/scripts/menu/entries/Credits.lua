-- Shows art/ATTRIBUTION.md, so that the game and its sources say the same.

local Class = require "Class"
local Dialog = require "ui.Dialog"

local CreditsDialog = Class(Dialog, { template = "Menu/CreditsDialog.prefab" })

function CreditsDialog:OnOpen()
  self.elements.text.Text = self.elements.attribution.Text
    :gsub("\r", "")
    :gsub("([^\n])\n([^\n])", "%1 %2") -- the label breaks the lines of a paragraph by itself
    :gsub("# ([^\n]*)\n", "<size=25><color=#F6B866>%1</color></size>")
end

return { order = 900, title = "Credits", icon = "IconOpenBook", open = function() CreditsDialog:Open() end }
