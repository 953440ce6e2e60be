-- Starts a battle through the host, and tells how it ended.

local Ahead = require "Ahead"
local Figures = require "Figures"
local Mist = require "skirmish.Mist"
local Retreat = require "skirmish.Retreat"
local Rows = require "Rows"
local Sound = require "Sound"

local Battles = KZ.KZGameBattleBooter

-- By the hero's id, which is also the unique id that the host passes: rows of SDCharacterTalent and SDEquip.
local TALENTS = { ["103"] = "Isa_Herons_Eye" }
local EQUIPMENT = { ["102"] = "33" }

local MAIN_HERO = "101"

-- Once for each run of the scripts: a second registration would be refused.
Battles.SetStringFunction("GetTalent", function(hero) return TALENTS[hero] or "" end)
Battles.SetStringFunction("GetEquipList", function(hero) return EQUIPMENT[hero] or "" end)
Battles.SetGameObjectCallback("AddMonsterFog", Mist.Wrap)
Battles.SetStringCallback("ChangeFog", Mist.Change)

local Fight = {}

local heroes = {} -- their objects, which the host leaves to the scripts

local function attributesOf(row)
  local dread = 0
  return { row.MaxHP, row.MaxHP, row.Atk, row.Hit, row.HitRes, row.Crit, row.CritRes, row.Spd, row.MaxActionPoint, dread }
end

-- Returns the id under which the host will report the hero.
local function attach(character, slot)
  local row = Rows("SDCharacter")[character]
  local hero = Engine.SceneObject(row.Name)
  local model = KZ.ResourcesLoad.LoadInstantiate(Figures.ModelOf(character).PrefabPath)
  model.Transform:SetParent(hero.Transform, false)
  heroes[#heroes + 1] = hero
  local id = KZ.Utils.GenerateNextID()
  Battles.AttachHero(hero, row.ID, id, character, slot, attributesOf(row), character == MAIN_HERO)
  return id
end

-- From the front on; a large hero fills two slots.
local function attachParty(party)
  local attached, slot = {}, 0
  for _, character in ipairs(party) do
    attached[attach(character, slot)] = true
    slot = slot + (tonumber(Rows("SDCharacter")[character].Shape) == 2 and 2 or 1) -- as the host counts slots
  end
  return attached
end

-- The shows of the last battle may have left the camera a little aside.
local function focusBelowCamera()
  local cameras = KZ.KZCameraManager.getInstance
  local focus = Engine.SceneObject.Find("Focus")
  focus.Transform.Position = Vector3(cameras:CastUIPosToWorldPos(cameras:GetUICenter()).x, 0, 0)
  return focus
end

-- To be called in a routine, behind the curtain.
function Fight.LoadAhead(encounter)
  local paths = Figures.BattlePaths(encounter.battle)
  for _, character in ipairs(encounter.party) do
    local model = Figures.ModelOf(character)
    paths[#paths + 1] = model.PrefabPath
    paths[#paths + 1] = model.StdStatusReelPrefab
  end
  Ahead.Load(paths)
end

-- `over` is called with the result: isWon or isCalledOff, and health and dread, summed over the party. It gets nothing when the battle
-- couldn't begin.
function Fight.Start(encounter, over)
  Sound.LoadBank("Battle")
  Sound.Play("Battle_BGM")
  Mist.Reset()
  Retreat.isOrdered = false
  Battles.InitCamera()
  local attached = attachParty(encounter.party)
  local result = { health = 0, dread = 0 }
  local isOver = false

  local function finish(told)
    if isOver then return end
    isOver = true
    Sound.Play("Battle_BGM_Stop")
    over(told)
  end

  Battles.StartBattle(encounter.battle, focusBelowCamera(),
    function()
      result.isCalledOff = Retreat.isOrdered and result.health > 0
      result.isWon = not Retreat.isOrdered and result.health > 0
      if result.health == 0 then Sound.Play("Defeat") end
      finish(result)
    end,
    nil,
    function(id, report)
      if not attached[id] then return end -- a hero of an earlier party
      local health, dread = report:match("(-?%d+)|(-?%d+)")
      result.health = result.health + math.max(0, health)
      result.dread = result.dread + dread
    end)

  -- A battle that fails to start is logged by the host, which then never calls back.
  Routine.Start(function()
    coroutine.yield()
    if Engine.SceneObject.Find("UI_Canvas_Battle") then Retreat.Watch() else finish(nil) end
  end)
end

-- To be called when the field is hidden.
function Fight.Clear()
  for _, hero in ipairs(heroes) do
    if Exists(hero) then Engine.SceneObject.Destroy(hero) end
  end
  heroes = {}
end

return Fight
