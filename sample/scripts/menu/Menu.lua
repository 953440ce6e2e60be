-- The menu: a tile for each file in menu/entries.

local Class = require "Class"
local GameLink = require "Net.GameLink"
local Servers = require "Servers"
local View = require "ui.View"

local Menu = Class(View, { template = "Menu/Menu.prefab" })

-- The packer writes menu.EntryList. An entry that fails to load is logged and takes no other along.
local function loadEntries()
  local entries = {}
  for _, module in ipairs(require "menu.EntryList") do
    local loaded, entry = pcall(require, module)
    if loaded then table.insert(entries, entry) else ScriptLog.LogError(entry) end
  end
  table.sort(entries, function(a, b) return a.order < b.order or a.order == b.order and a.title < b.title end)
  return entries
end

function Menu:OnOpen()
  self.elements.view:OnSetScaler() -- clear of a notch, and between the bars of a pad
  self.elements.place.Text = Servers.Chosen().serverName
  self.elements.list:SetData(loadEntries())
  GameLink.showState()
end

return Menu
