-- Whether the player has called the fight off. The host ends such a fight as if it were won.

local Sound = require "Sound"

local Retreat = { isOrdered = false }

-- While it is asked whether to call the fight off, the back key means to stay.
local function answerBackKey(question)
  while Exists(question) do
    if Engine.Input.Back and question.ActiveInScene then
      Sound.Play("Button_Back")
      question:SetActive(false)
    end
    coroutine.yield()
  end
end

-- Lets the player call the fight off. To be called when the battle's screen is open.
function Retreat.Watch()
  local screen = Engine.SceneObject.Find("UIBattleHUD").Transform
  screen:Find("Frame/Leave").Object:SetActive(true)
  screen:Find("Leaving/Card/CallOff"):Get(Engine.UI.Button).Clicked:Add(function() Retreat.isOrdered = true end)
  Routine.Start(answerBackKey, screen:Find("Leaving").Object)
end

return Retreat
