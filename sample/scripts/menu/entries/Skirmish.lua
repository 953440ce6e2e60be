local Menu = require "menu.Menu"
local Skirmish = require "skirmish.Skirmish"

return { order = 30, title = "Skirmish", icon = "IconCrossedSwords", open = function() Skirmish.Enter(Menu.Enter) end }
