-- The bag that the battle's screen opens during a hero's turn. That screen calls OnInit, OnShow and OnHide, and for an item that is used
-- CSUseItem or CSUseItemToEnv. What the item then does is defined in its row of SDItemProps.

local Bag = require "skirmish.Bag"
local Class = require "Class"
local Dictionary = require "Dictionary"
local Rows = require "Rows"

local AIR = 3 -- the UseTargetType of what is thrown into the air

local UIBattleBag = Class()

function UIBattleBag:OnInit()
  local marks = Engine.SceneObject.Find("KZStencilManager")
  self.highlight = marks and marks:Get(KZ.KZStencilManager)
  self.air = self.gameObject.Transform.Parent:Find("Air").Object
end

function UIBattleBag:OnShow()
  if Exists(self.highlight) then self.highlight:SetCamera(Engine.Camera.Main) end
  self:Pick(nil)
end

function UIBattleBag:OnHide() self.picked = nil end

-- The host finds the item's row by item.sdItemProps.ID, and shows whom it is for.
function UIBattleBag:MakeItem(id)
  local row = Rows("SDItemProps")[id]
  local data = { item = { sdItemProps = row }, icon = Bag.Icon(id), count = Bag.Count(id), isPicked = self.picked == id }
  local function use()
    Bag.Add(id, -1)
    self:Pick(nil)
  end
  data.CSUseItem = use
  data.CSUseItemToEnv = row.UseTargetType == AIR and use or nil
  data.pick = function() self:Pick(not data.isPicked and id or nil) end
  data.beginDrag = function() self:Tell(data) end
  data.endDrag = function()
    if Exists(self.highlight) then self.highlight:ClearHighlightCharacter() end
    Routine.Start(self.TellAfterDrop, self)
  end
  return data
end

-- `id` may be nil.
function UIBattleBag:Pick(id)
  self.picked, self.pickedItem = id, nil
  local items = {}
  for number, owned in ipairs(Bag.Items()) do
    items[number] = self:MakeItem(owned)
    if owned == id then self.pickedItem = items[number] end
  end
  self.elements.items.Object:SetActive(#items > 0)
  self.elements.items:SetData(items)
  self:Tell(self.pickedItem)
end

-- Says what the item does, and shows where it can be used. Without one it says how to use them.
function UIBattleBag:Tell(item)
  KZ.KZGameBattleBooter.OnClickBagItem(item)
  local row = item and item.item.sdItemProps
  self.elements.name.Text = row and row.Name or ""
  self.elements.note.Text = row and row.Intro or Dictionary.Text(#Bag.Items() > 0 and "_BAG_HINT" or "_BAG_EMPTY")
  self.air:SetActive(row ~= nil and row.UseTargetType == AIR)
end

-- The end of a drag is told before the drop, which still needs its target.
function UIBattleBag:TellAfterDrop()
  coroutine.yield()
  if Exists(self.gameObject) and self.gameObject.ActiveInScene then self:Tell(self.pickedItem) end
end

return UIBattleBag
