-- Whether the player has called the fight off. The host ends such a fight as if it were won.

local Retreat = { isOrdered = false }

-- Lets the player call the fight off. To be called when the battle's screen is open.
function Retreat.Watch()
  local screen = Engine.SceneObject.Find("UIBattleHUD").Transform
  screen:Find("Frame/Leave").Object:SetActive(true)
  screen:Find("Leaving/Card/CallOff"):Get(Engine.UI.Button).Clicked:Add(function() Retreat.isOrdered = true end)
end

return Retreat
