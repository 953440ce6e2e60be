-- The script cell of the menu. Its data is what a file in menu/entries returns, with the sprite that Menu has added.

local Class = require "Class"
local Dictionary = require "Dictionary"

local MenuEntry = Class()

function MenuEntry:OnInit()
  self.elements.button.Clicked:Add(function() self.data.open() end)
end

function MenuEntry:UpdateView()
  local entry = self.data
  self.gameObject.Name = entry.title
  self.elements.title.Text = Dictionary.Text(entry.title)
  self.elements.icon.Sprite = entry.sprite
  self.elements.icon.Enabled = entry.sprite ~= nil -- without a sprite it would be a filled square
end

return MenuEntry
