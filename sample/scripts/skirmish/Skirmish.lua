-- The list of fights, in the scene Arena.

local Ahead = require "Ahead"
local Class = require "Class"
local Dictionary = require "Dictionary"
local Encounters = require "skirmish.Encounters"
local Fight = require "skirmish.Fight"
local Figures = require "Figures"
local Sound = require "Sound"
local View = require "ui.View"

local JINGLE_SECONDS = 4

local Skirmish = Class(View, { template = "Skirmish/Skirmish.prefab", leave = nil })

local function headsOf(battle)
  local heads = {}
  for number, foe in ipairs(Figures.FoesOf(battle)) do
    heads[number] = KZ.ResourcesLoad.LoadObject(Figures.ModelOf(foe).HeadPath, Engine.Sprite)
  end
  return heads
end

-- How the last try ended, with health and dread: "WON 285 15". It is kept beyond the game's end.
local function save(encounter, result)
  local ending = result.isCalledOff and "CALLED_OFF" or result.isWon and "WON" or "LOST"
  KZ.Utils.SetPrefString("Skirmish_" .. encounter.name, ("%s %d %d"):format(ending, result.health, result.dread))
end

local function tell(encounter)
  local ending, health, dread = KZ.Utils.GetPrefString("Skirmish_" .. encounter.name):match("^(%S+) (%d+) (%d+)$")
  return Dictionary.Text("_SKIRMISH_" .. (ending or "NEW"), health, dread)
end

local function show() Skirmish:Open() end

local function setPlace(name)
  local path = ("Places/%s.prefab"):format(name)
  Ahead.Load { path }
  Engine.SceneObject.DestroyNow(Engine.SceneObject.Find("Place"))
  KZ.ResourcesLoad.LoadInstantiate(path).Name = "Place"
end

local function fight(encounter)
  Sound.StopTitleMusic()
  SceneManager.BehindCurtain(function()
    setPlace(encounter.place)
    Fight.LoadAhead(encounter)
  end, function()
    SceneManager.AwaitOpening()
    Fight.Start(encounter, function(result)
      if result then save(encounter, result) end
      local areFoesLeft = not (result and result.isWon) -- the host has just taken them away
      SceneManager.BehindCurtain(Fight.Clear, show, areFoesLeft)
      Sound.PlayTitleMusic(JINGLE_SECONDS)
    end)
  end)
end

-- `leave` is called by "Back"; without it there is no such button.
function Skirmish.Enter(leave)
  Skirmish.leave = leave
  SceneManager.Goto("Arena", function()
    SceneManager.InitStageCamera()
    show()
  end)
end

function Skirmish:OnOpen()
  self.elements.view:OnSetScaler() -- clear of a notch, and between the bars of a pad
  self.elements.back.Object:SetActive(Skirmish.leave ~= nil)
  if Skirmish.leave then
    self:OnClick(self.elements.back, Skirmish.leave)
    self:OnBackKey(Skirmish.leave)
  end
  local cards = {}
  for number, encounter in ipairs(Encounters) do
    cards[number] = {
      encounter = encounter,
      heads = headsOf(encounter.battle),
      result = tell(encounter),
      start = function() if self:IsOpen() then fight(encounter) end end,
    }
  end
  self.elements.list:SetData(cards)
end

return Skirmish
