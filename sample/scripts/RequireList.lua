-- The first of the game's scripts to run. It loads the modules that must be there when the host calls LuaGameAppStart.
-- A dot in a name is a folder: "ui.Main" is scripts/ui/Main.lua.
require "GameApp"
