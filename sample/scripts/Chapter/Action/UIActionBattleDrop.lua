-- What a won battle gives. The host calls OnInit and Set when the closing show is over, and waits until the drops are taken.

local Bag = require "skirmish.Bag"
local Class = require "Class"
local Retreat = require "skirmish.Retreat"
local Rows = require "Rows"
local Sound = require "Sound"

local UIActionBattleDrop = Class()

-- One row of SDDropPack, by weight.
local function draw(pack)
  local numbers, total = {}, 0
  for _, row in pairs(Rows "SDDropPack") do
    if row.DropPackID == pack then
      numbers[#numbers + 1] = row.SN
      total = total + row.Weight
    end
  end
  table.sort(numbers)
  local left = math.random() * total
  for _, number in ipairs(numbers) do
    local row = Rows("SDDropPack")[tostring(number)]
    left = left - row.Weight
    if left < 0 then return row end
  end
end

-- The items that the packs of this battle give, each with its count.
local function drawAll(battle)
  local drops, byId = {}, {}
  for pack in Rows("SDChapterBattle")[battle].DropID:gmatch("[^,|]+") do
    local row = draw(pack)
    local id = tostring(row.ItemID)
    if not byId[id] then
      byId[id] = { id = id, count = 0 }
      drops[#drops + 1] = byId[id]
    end
    byId[id].count = byId[id].count + row.Number
  end
  return drops
end

function UIActionBattleDrop:OnInit()
  if Retreat.isOrdered then
    KZ.KZGameBattleBooter.OnClickGetBattleDrop() -- the view closes unseen, with nothing taken
    return
  end
  self.elements.take.Clicked:Add(function()
    for _, drop in ipairs(self.drops) do Bag.Add(drop.id, drop.count) end
    KZ.KZGameBattleBooter.OnClickGetBattleDrop()
  end)
end

function UIActionBattleDrop:Set(battle)
  self.drops = drawAll(battle)
  self.elements.list:SetData(self.drops)
  Sound.Play("Victory")
end

function UIActionBattleDrop:OnDestroy() end

return UIActionBattleDrop
