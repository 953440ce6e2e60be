-- The bag that the battle's screen opens during a hero's turn. That screen calls OnInit, OnShow and OnHide, and for an item that is used
-- CSUseItem or CSUseItemToEnv. What the item then does stands in its row of SDItemProps.

local Bag = require "skirmish.Bag"
local Class = require "Class"
local Dictionary = require "Dictionary"
local Rows = require "Rows"

local UIBattleBag = Class()

function UIBattleBag:OnInit()
  local marks = Engine.SceneObject.Find("KZStencilManager")
  self.highlight = marks and marks:Get(KZ.KZStencilManager)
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
  data.CSUseItem, data.CSUseItemToEnv = use, use
  data.pick = function() self:Pick(not data.isPicked and id or nil) end
  data.endDrag = function() if Exists(self.highlight) then self.highlight:ClearHighlightCharacter() end end
  return data
end

-- `id` may be nil.
function UIBattleBag:Pick(id)
  self.picked = id
  local items, picked = {}, nil
  for number, owned in ipairs(Bag.Items()) do
    items[number] = self:MakeItem(owned)
    if owned == id then picked = items[number] end
  end
  KZ.KZGameBattleBooter.OnClickBagItem(picked)

  local elements = self.elements
  elements.items.Object:SetActive(#items > 0)
  elements.items:SetData(items)
  elements.name.Text = picked and picked.item.sdItemProps.Name or ""
  elements.note.Text = picked and picked.item.sdItemProps.Intro or Dictionary.Text(#items > 0 and "_BAG_HINT" or "_BAG_EMPTY")
end

return UIBattleBag
