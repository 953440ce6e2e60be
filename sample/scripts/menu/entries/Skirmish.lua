local Skirmish = require "skirmish.Skirmish"

local function returnToMenu()
  SceneManager.Goto("Menu", function() require("menu.Menu"):Open() end)
end

return { order = 30, title = "Skirmish", icon = "IconCrossedSwords", open = function() Skirmish.Enter(returnToMenu) end }
