-- What a debug start shows in place of the title: a card that lists its configuration.

local Class = require "Class"
local View = require "ui.View"

local DebugStart = Class(View, { template = "Debug/DebugStart.prefab" })

local FIELDS = {
  "DebugType", "DebugMode", "HeroIds", "HeroActionPoint", "GhostId", "BattleId", "MonsterIds", "SceneLayerId", "EventModelId",
  "IsOpenDebugLogin", "DebugLoginPlatformType", "DebugLoginPlatformID",
}

local function describe(value)
  if value == nil or value == "" then return "-" end
  if type(value) ~= "userdata" then return tostring(value) end
  local numbers = {}
  for i = 0, value.Length - 1 do table.insert(numbers, value[i]) end
  return table.concat(numbers, ", ")
end

function DebugStart:OnOpen()
  local values = {}
  for _, field in ipairs(FIELDS) do table.insert(values, describe(KZ.DebugStartLuaState[field])) end
  self.elements.names.Text = table.concat(FIELDS, "\n")
  self.elements.values.Text = table.concat(values, "\n")
end

return DebugStart
