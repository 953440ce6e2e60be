-- The first of the game's scripts to run. It loads the modules whose global functions the host calls.
-- A dot in a name is a folder: "ui.View" is scripts/ui/View.lua.
require "Dictionary"
require "Sound"
require "SceneManager"
require "SystemManager"
require "GameApp"
