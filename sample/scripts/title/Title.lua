-- The title: sign in, choose a server, enter.

local Class = require "Class"
local Dictionary = require "Dictionary"
local Fade = require "ui.Fade"
local Festival = require "title.Festival"
local Menu = require "menu.Menu"
local NoticesDialog = require "notices.NoticesDialog"
local Player = require "Player"
local ServerDialog = require "title.ServerDialog"
local Servers = require "Servers"
local View = require "ui.View"

local Title = Class(View, { template = "Title/Title.prefab", fadeTime = 0.5 })

local DOUBLE_CLICK = 0.4 -- seconds

-- Each day has its line of the almanac, which comes with the first update.
local function sayingOfTheDay()
  local sayings = {}
  for line in KZ.Utils.ReadTextFile("Almanac/sayings.txt"):gmatch("[^\r\n]+") do table.insert(sayings, line) end
  if #sayings == 0 then return Dictionary.Text("_TITLE_SAYING") end
  return sayings[os.date("*t").yday % #sayings + 1]
end

function Title:OnOpen()
  local elements = self.elements
  self:OnClick(elements.signIn, self.SignIn)
  self:OnClick(elements.enter, self.Enter)
  self:OnClick(elements.server, self.ChooseServer)
  self:OnClick(elements.notices, function() NoticesDialog:Open() end)

  elements.saying.Text = sayingOfTheDay()
  self:ShowSigningIn(false)
  Servers.Recall()
  self:TakeServer()
  Festival.Decorate(self)
end

function Title:ShowSigningIn(isRunning)
  self.elements.signIn.Interactable = not isRunning
  self.elements.signInText.Text = Dictionary.Text(isRunning and "_TITLE_SIGNING_IN" or "_TITLE_SIGN_IN")
end

-- Shows the chosen server and connects to it. From then on GameLink writes the status line.
function Title:TakeServer()
  local elements, server = self.elements, Servers.Chosen()
  local _, color = Servers.Status(server)
  elements.serverName.Text, elements.serverLight.Color = server.serverName, color
  elements.status.Text = server.upholdText
  elements.enter.Interactable = Servers.IsOpen(server)
  Player.Connect()
end

function Title:ChooseServer()
  ServerDialog:Open(function() self:TakeServer() end)
end

function Title:SignIn()
  self:ShowSigningIn(true)
  self.elements.status.Text = Servers.Chosen().upholdText
  Player.SignIn(function(succeeded)
    if not self:IsOpen() then return end
    if succeeded then
      self:TakeServer()
      Routine.Start(self.OfferEnter, self)
    else
      self:ShowSigningIn(false)
      self.elements.status.Text = Dictionary.Text("_TITLE_SIGN_IN_FAILED")
    end
  end)
end

-- "Enter" takes the place of "Sign in", slowly enough not to be hit by the same double click.
function Title:OfferEnter()
  local elements = self.elements
  elements.enter.Object:SetActive(true)
  coroutine.yield(Fade(elements.enterGroup, 1, DOUBLE_CLICK))
  if not self:IsOpen() then return end
  elements.enterGroup.CatchesPointer = true
  elements.signIn.Object:SetActive(false)
end

function Title:Enter()
  Servers.Choose(Servers.Chosen()) -- from now on it is the player's, even if it was only the first of the list
  Menu.Enter()
end

return Title
