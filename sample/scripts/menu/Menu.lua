-- The menu: a tile for each file in menu/entries.

local Class = require "Class"
local GameLink = require "Net.GameLink"
local Servers = require "Servers"
local View = require "ui.View"

local Menu = Class(View, { template = "Menu/Menu.prefab" })

local REQUIRED = { { "order", "number" }, { "title", "string" }, { "open", "function" } }

-- Returns nil for a complete entry.
local function findFault(entry)
  if type(entry) ~= "table" then return "it doesn't return a table" end
  for _, required in ipairs(REQUIRED) do
    local field, kind = unpack(required)
    if type(entry[field]) ~= kind then return ("it lacks the %s '%s'"):format(kind, field) end
  end
end

-- Returns nil, and logs why, for an entry that can't be shown. One without its icon is still usable.
local function loadEntry(module)
  local loaded, entry = pcall(require, module)
  local fault = not loaded and tostring(entry) or findFault(entry)
  if fault then
    ScriptLog.LogError(("%s is left out of the menu: %s"):format(module, fault))
    return nil
  end
  entry.sprite = type(entry.icon) == "string" and Engine.Resources.Load(entry.icon, Engine.Sprite) or nil
  if not entry.sprite then ScriptLog.LogError(("%s: there is no icon '%s'"):format(module, tostring(entry.icon))) end
  return entry
end

-- The packer writes menu.EntryList.
local function loadEntries()
  local entries = {}
  for _, module in ipairs(require "menu.EntryList") do
    entries[#entries + 1] = loadEntry(module)
  end
  table.sort(entries, function(a, b) return a.order < b.order or a.order == b.order and a.title < b.title end)
  return entries
end

-- With its scene, from wherever the player comes.
function Menu.Enter()
  SceneManager.Goto("Menu", function() Menu:Open() end)
end

function Menu:OnOpen()
  self.elements.view:OnSetScaler() -- clear of a notch, and between the bars of a pad
  self.elements.place.Text = Servers.Chosen().serverName
  self.elements.list:SetData(loadEntries())
  GameLink.showState()
end

return Menu
