-- Looks figures up in the design tables.

local Rows = require "Rows"

local Figures = {}

-- The row of a character's model.
function Figures.ModelOf(character)
  return Rows("SDCharacterModel")[tostring(Rows("SDCharacter")[character].ModleID)]
end

local function hasRow(name, id)
  if Rows(name)[id] then return true end
  ScriptLog.LogError(("%s has no row %s"):format(name, id))
  return false
end

-- An id of 0 is an empty entry.
local function isFigure(character)
  return character ~= "0" and hasRow("SDCharacter", character)
    and hasRow("SDCharacterModel", tostring(Rows("SDCharacter")[character].ModleID))
end

-- The enemies of a battle: each kind once, in the order of the rows. An enemy without a row is left out.
function Figures.FoesOf(battle)
  local pack, numbers = Rows("SDChapterBattle")[battle].MonsterID, {}
  for _, row in pairs(Rows "SDChapterMonster") do
    if row.MonsterID == pack then numbers[#numbers + 1] = row.SN end
  end
  table.sort(numbers)
  local foes, seen = {}, {}
  for _, number in ipairs(numbers) do
    local foe = tostring(Rows("SDChapterMonster")[tostring(number)].CharactID)
    if not seen[foe] and isFigure(foe) then foes[#foes + 1] = foe end
    seen[foe] = true
  end
  return foes
end

-- What a battle shows from the start.
function Figures.BattlePaths(battle)
  local paths = {
    "BundleResources/UI/Battle/UIBattleHUD.prefab",
    "BundleResources/UI/Bag/UIBattleBag.prefab",
    "BundleResources/Effect/Char_Selected.prefab",
    "BundleResources/ScenePrefab/BlurObject.prefab",
  }
  for _, foe in ipairs(Figures.FoesOf(battle)) do
    local model = Figures.ModelOf(foe)
    paths[#paths + 1] = model.PrefabPath
    paths[#paths + 1] = model.StdStatusReelPrefab
  end
  return paths
end

return Figures
