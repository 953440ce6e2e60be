-- The five global functions that the host calls.
local GameLink = require "Net.GameLink"
local LuaUpdater = Veltra.Framework.Lua.LuaUpdater

local played = 0

local function Update()
  played = played + Engine.Time.RealDelta
end

-- All modules of RequireList.lua are loaded. After a re-login or a repair this runs again, in a new Lua state.
function LuaGameAppStart()
  -- Without this there are no frame calls, and nothing that scripts let go of is freed. The second function is for the late step.
  LuaUpdater.Init(Update, nil)
  -- Fit the picture to the screen, and choose the quality: high, with all effects.
  KZ.KZScreenAdapter.AdjustCameraViewport()
  UDA.UDeviceBridge.ParseAndApplyUDASetting(14)
  print("The scripts have started")

  local gallery = KZ.KZLuaSceneFinder.getInstance:FindSceneComponent("ScriptGallery")
  if gallery then return require("gallery.LanternLake").Open(gallery) end

  -- Nobody signs in, so the device stands for the player.
  GameLink.open(KZ.Utils.GetUniqueDeviceID())
end

-- The state is about to end: the last chance to save.
function LuaGameAppDispose()
  LuaUpdater.Dispose()
  print(string.format("The scripts end after %.0f seconds", played))
end

-- True when the game goes to the background, where no frames run; false when it is back.
function LuaGameAppPause(paused)
  print(paused and "Paused" or "Resumed")
end

function LuaGameAppFocus(focused)
  print(focused and "Got the focus" or "Lost the focus")
end

-- The device was turned. The number is a value of Engine.Screen.Orientation.
function LuaGameAppScreenChange(orientation)
  print("Turned to " .. orientation)
end
