-- The heading of the journey's summary. The great lantern burns only when the journey was won.

local Dictionary = require "Dictionary"

local Ending = {}
Ending.__index = Ending

function Ending:new()
  return setmetatable({}, self)
end

function Ending:OnInit()
  local isWon = Engine.SceneObject.Find("GreatLanternLit")
  self.gameObject:Get(Engine.UI.Label).Text = Dictionary.Text(isWon and "_SUMMARY_WON" or "_SUMMARY_TURNED_BACK")
end

return Ending
