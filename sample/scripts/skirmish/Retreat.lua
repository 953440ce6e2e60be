-- Whether the player has called the fight off. The host ends such a fight as if it were won.

local Retreat = { isOrdered = false }

-- To be called when the battle's screen is open.
function Retreat.Watch()
  local button = Engine.SceneObject.Find("UIBattleHUD").Transform:Find("Leaving/Card/CallOff"):Get(Engine.UI.Button)
  button.Clicked:Add(function() Retreat.isOrdered = true end)
end

return Retreat
