-- The mist at the feet of each monster. The host requests it, and a skill may change it.

local Mist = { template = "Skirmish/GreenMist.prefab" }

local wrapped = {} -- the figure in it -> the mist

-- A figure whose model changes is wrapped again.
function Mist.Wrap(monster)
  local mist = KZ.ResourcesLoad.LoadInstantiate(Mist.template)
  mist.Transform:SetParent(monster.Transform, false)
  wrapped[monster] = mist
end

-- `name` is the template to use from now on, for those who stand on the field too.
function Mist.Change(name)
  Mist.template = ("Skirmish/%s.prefab"):format(name)
  for monster, mist in pairs(wrapped) do
    if Exists(mist) then
      Engine.SceneObject.Destroy(mist)
      Mist.Wrap(monster)
    end
  end
end

-- For the next battle.
function Mist.Reset() Mist.template, wrapped = "Skirmish/GreenMist.prefab", {} end

return Mist
