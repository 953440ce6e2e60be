-- The journey round the lake. The host plays it, in scenes that it loads itself. The scripts begin it, fit its cameras to the screen, and lead back.

local Ahead = require "Ahead"
local Class = require "Class"
local Figures = require "Figures"
local Menu = require "menu.Menu"
local Rows = require "Rows"
local Sound = require "Sound"
local View = require "ui.View"

local Scenes = Engine.Scenes.SceneManager

local Journey = {}

local FadeTime = 0.25

-- Shown beneath the host's login screen.
local Back = Class(View, { template = "Journey/Back.prefab" })

local function isLevel(scene)
  for _, level in pairs(Rows "SDSceneLevel") do
    if level.LevelName == scene.Name then return true end
  end
  return false
end

-- What is seen on arrival: the first place, and the party in its sheet.
local function pathsOfArrival()
  local paths = { "Places/Harbour.prefab", "BundleResources/UI/Level/Character/UICharacter.prefab" }
  for _, mate in pairs(Rows "SDMate") do
    local model = Figures.ModelOf(tostring(mate.CharacterID))
    paths[#paths + 1] = model.PicturePath
    paths[#paths + 1] = model.PrefabPath
  end
  return paths
end

-- What follows on the road: who speaks, the map, the battles and their results.
local function pathsOfRoad()
  local paths, known = {}, {}
  local function add(path)
    if not path or known[path] then return end
    known[path] = true
    paths[#paths + 1] = path
  end
  add "BundleResources/UI/Level/UIDialogue.prefab"
  for _, line in pairs(Rows "SDLevelDialogue") do
    local speaker = Rows("SDCharacterModel")[tostring(line.RightCharacterModel)]
    add(speaker and speaker.DialogueHeadPath)
  end
  add "BundleResources/UI/Level/UIChapterMap.prefab"
  for _, battle in pairs(Rows "SDLevelBattle") do
    for _, path in ipairs(Figures.BattlePaths(battle.BattleID)) do add(path) end
  end
  add "BundleResources/UI/Level/UIBalanceBattle.prefab"
  return paths
end

-- The level's controls fade while they can't be used: a cutscene, a dialogue or a card catches the pointer.
local covered = 0
local controls -- of the present level

local function fadeControls(delta)
  if not (Exists(controls) and controls.ActiveInScene) then controls = Engine.SceneObject.Find("UILevelControl/Frame") end
  if not controls then return end
  local screens = controls.Transform.Parent.Parent
  local isCovered = false
  for i = 0, screens.ChildCount - 1 do
    local image = screens:GetChild(i).Object:Get(Engine.UI.Image)
    isCovered = isCovered or image and image.ActiveAndEnabled and image.CatchesPointer
  end
  covered = math.max(0, math.min(FadeTime, covered + (isCovered and delta or -delta)))
  controls:Get(Engine.CanvasGroup).Alpha = 1 - covered / FadeTime
end

local function onSceneLoaded(scene)
  View.DestroyAll("main")
  KZ.KZScreenAdapter.AdjustCameraViewport()
  if scene.Name == "KZLogin" then
    Back:Open()
    Ahead.Queue(pathsOfArrival())
  elseif isLevel(scene) then
    SceneManager.InitStageCamera()
    Ahead.Queue(pathsOfArrival()) -- what this scene requests as well stays on the device
    Ahead.Queue(pathsOfRoad())
  end
end

function Back:OnOpen()
  self.elements.view:OnSetScaler()
  self:OnClick(self.elements.back, Journey.Leave)
  self:OnBackKey(Journey.Leave)
end

function Journey.Begin()
  Sound.StopTitleMusic()
  SceneManager.Goto("Journey", function()
    Scenes.add_SceneLoaded(onSceneLoaded)
    Frame.Add(fadeControls)
  end)
end

function Journey.Leave()
  Scenes.remove_SceneLoaded(onSceneLoaded)
  Frame.Remove(fadeControls)
  controls = nil
  Engine.SceneObject.Destroy(Engine.SceneObject.Find("Machine"))
  Menu.Enter()
  Sound.PlayTitleMusic()
end

return Journey
