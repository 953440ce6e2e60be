-- One lantern: it sinks, a click lights it, the water puts it out.
-- What it looks like and how long each step takes is set in its template.

local TEMPLATE = "Gallery/Scripts/SkyLantern.prefab"
local SINK, FLARE, GO_OUT, FADE = 0, 1, 2, 3 -- the template's tween presets

local SkyLantern = {}
SkyLantern.__index = SkyLantern

-- onLit gets what the lantern is worth.
function SkyLantern.New(sky, x, onLit)
  local object = KZ.ResourcesLoad.LoadInstantiate(TEMPLATE)
  local parts = _G_LuaBinder -- at once: the next template overwrites it
  local self = setmetatable({ object = object, parts = parts }, SkyLantern)

  object.Transform:SetParent(sky.Transform, false)
  object.Transform.LocalPosition = object.Transform.LocalPosition + Vector3(x, 0, 0)

  parts.contacts:SetLuaTable(self) -- calls self:OnTriggerEnter
  parts.click.onClickWithInt = function(worth)
    self:Light()
    onLit(worth)
  end
  parts.tweens:MoveTo(parts.paper, SINK, nil)
  return self
end

-- A tween belongs to the object that it runs on, and ends with it.
function SkyLantern:Tween(preset, update, finish)
  self.parts.tweens:TickValue(self.object, preset, update, finish)
end

function SkyLantern:Shine(light)
  self.parts.flame.Alpha = light
  self.parts.reflection.Alpha = light
end

function SkyLantern:Light()
  self.parts.click.onClickWithInt = nil -- only once
  self:Tween(FLARE, function(light) self:Shine(light) end)
end

-- The water line is the only trigger on the lake.
function SkyLantern:OnTriggerEnter()
  self.parts.whole.CatchesPointer = false
  local light = self.parts.flame.Alpha
  self:Tween(GO_OUT, function(left) self:Shine(light * left) end, function() self:Vanish() end)
end

function SkyLantern:Vanish()
  self:Tween(FADE, function(alpha) self.parts.whole.Alpha = alpha end, function()
    Engine.SceneObject.Destroy(self.object)
    KZ.ResourcesLoad.UnuseAsset(TEMPLATE) -- once for each load
  end)
end

return SkyLantern
