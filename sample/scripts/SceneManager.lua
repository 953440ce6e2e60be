-- Leads from scene to scene behind a curtain. Global, since the host calls GotoReloginScene.

local Ahead = require "Ahead"
local Class = require "Class"
local GameLink = require "Net.GameLink"
local Sound = require "Sound"
local View = require "ui.View"

SceneManager = {}

local Curtain = Class(View, { template = "Screens/Curtain.prefab", canvas = "top", fadeTime = 0.3 })

local curtain, journey
local hasSignedOut = false
local travels = 0 -- the number of the present journey; a sudden one calls `reveal` before `journey` is set

-- Opens the curtain when the host has unloaded what is no longer used. What scripts have held stays in use until Lua has collected it.
-- The host begins in the next frame, in which the last scene is gone.
local function reveal(number)
  collectgarbage()
  KZ.ResourcesLoad.UnloadUnusedAssets(function()
    if number == travels then curtain:Close() end
  end)
end

local function travel(change, arrive, isSudden)
  if not (curtain and curtain:IsOpen()) then curtain = Curtain:Open() end
  if isSudden then curtain.group.Alpha = 1 end
  coroutine.yield(curtain:FadeTo(1))
  View.DestroyAll("main")
  Ahead.Release()
  local ok, fault = xpcall(change, debug.traceback)
  if not ok then ScriptLog.LogError(tostring(fault)) end -- `arrive` still has to open a screen
  reveal(travels) -- first, or an error in `arrive` would leave the curtain hanging
  if arrive then arrive() end
end

-- Closes all screens, calls `change` while the curtain hides everything, and then `arrive`. A later journey replaces an earlier one.
-- With `isSudden` the curtain doesn't fade in, for a picture that has lost something already.
-- After a sign-out it does nothing: a fight that ends just then would take the place of the way to the start screen.
function SceneManager.BehindCurtain(change, arrive, isSudden)
  if hasSignedOut then return end
  if journey then Routine.Stop(journey) end
  travels = travels + 1
  journey = Routine.Start(travel, change, arrive, isSudden)
end

-- For `arrive`: waits until the curtain opens. The host has unloaded the last place by then, during which the game stands still.
function SceneManager.AwaitOpening()
  while curtain:IsOpen() do coroutine.yield() end
end

-- Goes to a scene of scenes/defined.
function SceneManager.Goto(scene, arrive)
  SceneManager.BehindCurtain(function() KZ.ResourcesLoad.LoadScene(scene) end, function()
    coroutine.yield() -- the scene is loaded in the next frame
    KZ.KZScreenAdapter.AdjustCameraViewport() -- for its camera
    if arrive then arrive() end
  end)
end

-- For the camera of a scene in which the host fights. On a pad the host widens the view itself: a picture cut to the room between the bars
-- would show everything too small.
function SceneManager.InitStageCamera()
  Engine.Camera.Main.Viewport = Engine.Rect(0, 0, 1, 1)
  KZ.KZCameraManager.InitCamera()
end

-- The player has signed out. The start screen in that scene ends these scripts and starts them again.
function SceneManager.GotoReloginScene()
  GameLink.close()
  Sound.StopTitleMusic() -- it fades with the curtain; the end of the scripts would cut it off
  SceneManager.BehindCurtain(function()
    coroutine.yield() -- a journey that has just begun has its machine in the next frame
    local machine = Engine.SceneObject.Find("Machine")
    if machine then machine:SetActive(false) end -- or it could load a scene of its own over the start screen's
    KZ.ResourcesLoad.LoadScene("KZRelogin")
  end)
  hasSignedOut = true
end

-- For the new scripts, which find the curtain gone with the old ones.
function SceneManager.ArriveFromRelogin()
  local left = Curtain:Open()
  left.group.Alpha = 1
  left:Close()
end
