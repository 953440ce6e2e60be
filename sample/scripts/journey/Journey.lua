-- The journey round the lake. The host plays it, in scenes that it loads itself. The scripts begin it, fit its cameras to the screen, and lead back.

local Class = require "Class"
local Menu = require "menu.Menu"
local Rows = require "Rows"
local Sound = require "Sound"
local View = require "ui.View"

local Scenes = Engine.Scenes.SceneManager

local Journey = {}

-- Shown beneath the host's login screen.
local Back = Class(View, { template = "Journey/Back.prefab" })

local function isLevel(scene)
  for _, level in pairs(Rows "SDSceneLevel") do
    if level.LevelName == scene.Name then return true end
  end
  return false
end

local function onSceneLoaded(scene)
  View.DestroyAll("main")
  KZ.KZScreenAdapter.AdjustCameraViewport()
  if scene.Name == "KZLogin" then
    Back:Open()
  elseif isLevel(scene) then
    SceneManager.InitStageCamera()
  end
end

function Back:OnOpen()
  self.elements.view:OnSetScaler()
  self:OnClick(self.elements.back, Journey.Leave)
end

function Journey.Begin()
  Sound.StopTitleMusic()
  SceneManager.Goto("Journey", function() Scenes.add_SceneLoaded(onSceneLoaded) end)
end

function Journey.Leave()
  Scenes.remove_SceneLoaded(onSceneLoaded)
  Engine.SceneObject.Destroy(Engine.SceneObject.Find("Machine"))
  Menu.Enter()
  Sound.PlayTitleMusic()
end

return Journey
