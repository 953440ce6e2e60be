-- The base of all screens: a copy of a template on one of the canvases, which fades in and out.
--
--   local Bag = Class(View, { template = "Bag/Bag.prefab" })
--   function Bag:OnOpen(owner) self.elements.title.Text = owner.name end
--   local bag = Bag:Open(hero)

local Canvases = require "ui.Canvases"
local Class = require "Class"
local Fade = require "ui.Fade"
local Sound = require "Sound"

local View = Class(nil, { canvas = "main", fadeTime = 0.25 })

local open = {} -- from the back to the front

-- To be overridden: Wire by a kind of view, OnOpen by a screen.
function View:Wire() end
function View:OnOpen() end

-- Called on the class. The arguments go to OnOpen.
function View.Open(class, ...)
  local self = class:new()
  self.gameObject = KZ.EngineUtils.AddChild(Canvases[self.canvas], KZ.ResourcesLoad.LoadObject(self.template))
  self.elements = _G_LuaView -- at once: the next template overwrites it
  self.group = self.gameObject:Get(Engine.CanvasGroup)
  self.group.Alpha = 0
  table.insert(open, self)
  self:FadeTo(1)
  self:Wire()
  self:OnOpen(...)
  return self
end

-- Code that gets a late answer should check this first.
function View:IsOpen() return Exists(self.gameObject) and not self.isClosing end

function View:IsInFront()
  for number = #open, 1, -1 do
    if open[number].canvas == self.canvas then return open[number] == self end
  end
  return false
end

function View:FadeTo(alpha)
  if self.fade then Routine.Stop(self.fade) end
  self.fade = Fade(self.group, alpha, self.fadeTime)
  return self.fade
end

-- `method` is called with the view.
function View:OnClick(button, method)
  button.Clicked:Add(function() method(self) end)
end

-- `method` is called with the view, once, for the back key while the view is in front.
function View:OnBackKey(method)
  Routine.Start(function()
    repeat
      coroutine.yield()
      if not self:IsOpen() then return end
    until Engine.Input.Back and self:IsInFront()
    Sound.Play("Button_Back")
    method(self)
  end)
end

function View:Close()
  if not self:IsOpen() then return end
  self.isClosing = true
  Routine.Start(function()
    coroutine.yield(self:FadeTo(0))
    self:Destroy()
  end)
end

function View:Destroy()
  for number, view in ipairs(open) do
    if view == self then
      table.remove(open, number)
      self.isClosing = true
      self.gameObject:SetActive(false) -- it exists until the end of the frame, its pictures only until the asset is released
      Engine.SceneObject.Destroy(self.gameObject)
      KZ.ResourcesLoad.UnuseAsset(self.template)
      return
    end
  end
end

function View.DestroyAll(canvas)
  for number = #open, 1, -1 do
    if open[number].canvas == canvas then open[number]:Destroy() end
  end
end

return View
