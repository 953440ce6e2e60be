-- The global functions that the host calls.

local Canvases = require "ui.Canvases"
local DebugStart = require "debug.DebugStart"
local Sound = require "Sound"
local Title = require "title.Title"

local LuaUpdater = Veltra.Framework.Lua.LuaUpdater

local played = 0

local function Update()
  played = played + Engine.Time.RealDelta
end

local function openTitle(camera)
  Canvases.Make(camera)
  if not KZ.KZGameBooterState.IsFirstRun then SceneManager.ArriveFromRelogin() end
  coroutine.yield() -- labels find the dictionary only when LuaGameAppStart has returned
  if KZ.DebugStartLuaState.GetDebugType() ~= 0 then return DebugStart:Open() end
  Title:Open()
  Sound.PlayTitleMusic()
end

local function openSkirmish()
  -- The start screen, which isn't there, would have fitted the canvases to the height of a wide screen.
  local isWide = Engine.Screen.Width / Engine.Screen.Height > 1334 / 750
  KZ.KZGameBooterState.CanvasMatchWidthOrHeight = isWide and 1 or 0
  Canvases.Make(Engine.SceneObject.Find("UICamera"):Get(Engine.Camera))
  coroutine.yield() -- as above
  require("skirmish.Skirmish").Enter()
end

-- All modules of RequireList.lua are loaded. After a re-login or a repair this runs again, in a new Lua state.
function LuaGameAppStart()
  -- Without this there are no frame calls, and nothing that scripts release is freed. The second function is for the late step.
  LuaUpdater.Init(Update, nil)
  -- Fit the picture to the screen, and choose the quality: high, with all effects.
  KZ.KZScreenAdapter.AdjustCameraViewport()
  UDA.UDeviceBridge.ParseAndApplyUDASetting(14)
  Sound.ApplyVolumes()
  print("The scripts have started")

  local finder = KZ.KZLuaSceneFinder.getInstance
  local gallery = finder:FindSceneComponent("ScriptGallery")
  if gallery then return require("gallery.LanternLake").Open(gallery) end
  if finder:FindSceneComponent("WidgetGallery") then return require("gallery.widgets.Gallery").Open() end
  if finder:FindSceneComponent("LightMapsGallery") then return Routine.Start(require "gallery.LightMaps") end
  if finder:FindSceneComponent("ToolsGallery") then return Routine.Start(require "gallery.DebugLogin") end
  if finder:FindSceneComponent("BattleGallery") then return Routine.Start(openSkirmish) end

  -- The start screen's scene leaves this camera. Other galleries have none, and no title.
  local camera = Engine.SceneObject.Find("UICamera")
  if camera then Routine.Start(openTitle, camera:Get(Engine.Camera)) end
end

-- For the developers' button that collects garbage.
function do_gc()
  collectgarbage()
end

-- The state is about to end: the last chance to save.
function LuaGameAppDispose()
  Canvases.Hide()
  Sound.UnloadAll()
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
