-- The page "Motion" of the scene gallery/widgets.

local FACES = 6 -- the icons that are built in

local function openPanel(parts)
  local group, label = parts.Panel, parts.PanelTold
  local function play(isIn, text)
    label.Text = "…"
    group:StartTween(isIn, function() label.Text = text end)
  end
  parts.In.Clicked:Add(function() play(true, "It has come, and it swings") end)
  parts.Out.Clicked:Add(function() play(false, "It has gone") end)
end

local function openSprites(parts)
  local face = 0
  local function next()
    face = face % FACES + 1
    parts.Face:Send("PlayByCfg", face)
    parts.SpritesTold.Text = ("Face %d of %d"):format(face, FACES)
  end
  parts.Next.Clicked:Add(next)
  next()
end

local function openClips(parts)
  local label, clip, isThere = parts.ClipsTold, 0, false
  parts.HopField.Clicked:Add(function()
    parts.Hop:Play(clip)
    clip = 1 - clip
  end)
  parts.FerryField.Clicked:Add(function()
    label.Text = "The boat is on its way"
    parts.Ferry:PlayActivedAnimation("Cross", function()
      isThere = not isThere
      label.Text = isThere and "The boat is there" or "The boat is back"
    end, isThere)
  end)
  parts.OnceField.Clicked:Add(function() -- it plays when it is created, so each click makes another
    local spark = Engine.SceneObject.Copy(parts.Once, parts.Once.Transform.Parent)
    spark:SetActive(true)
    Engine.SceneObject.Destroy(spark, 1)
  end)
end

-- A lantern of the lake goes in a circle, and its name plate follows it by itself.
local function openLake()
  local lanterns = KZ.ResourcesLoad.LoadInstantiate("Gallery/Widgets/Motion/Lanterns.prefab")
  local lantern = lanterns.Transform:Find("Moving")
  local middle, time = lantern.LocalPosition, 0
  Frame.Add(function(delta)
    if not Exists(lantern) then return end
    time = time + delta
    lantern.LocalPosition = middle + Vector3(0.5 * math.cos(time), 0.25 * math.sin(time), 0)
  end)
  -- They are part of the scene, not of the page.
  Engine.SceneObject.Find("UICanvas/Tabs/Motion"):Get(Engine.UI.Toggle).Changed:Add(function(isOn) lanterns:SetActive(isOn) end)
end

return function()
  local parts = _G_LuaView -- at once: the next view overwrites it
  openPanel(parts)
  openSprites(parts)
  openClips(parts)
  openLake()
  parts.Flicker:Send("InitWithID", "Flame_Flicker")
  parts.Still:Send("InitWithID", "Flame_Still")
  parts.Light.Clicked:Add(function()
    parts.Picture:StartCurve()
    parts.CurveTold.Text = "It lights up from below"
  end)
end
