-- Portrait, big picture and servers on the tab "Helpers" of the scene gallery/widgets.

local WHO = { "Wren", "Bram", "Isa", "Tolle", "OldMoss", "Snuffer" }
local SERVERS = { "Willow Harbour", "The Reed Marsh", "The Sunken Shrine" }

local function fadeIn(image)
  for step = 0, 10 do
    if not Exists(image) then return end
    image.Alpha = step / 10
    coroutine.yield()
  end
end

local function portrait(parts)
  local icon, shown, isMirrored = parts.Icon, 0, false

  local function show()
    local name = WHO[shown + 1]
    icon:SetImageLoadedCallBack(function()
      parts.PortraitTold.Text = name .. " has arrived"
      Routine.Start(fadeIn, icon.Image)
    end, nil)
    icon.ImagePath = "BundleResources/UI/Dialogue/" .. name .. ".png"
  end

  parts.Next.Clicked:Add(function()
    shown = (shown + 1) % #WHO
    show()
  end)
  parts.Mirror.Clicked:Add(function()
    isMirrored = not isMirrored
    -- The icon only mirrors; turning it back is the script's work.
    if isMirrored then icon:SetTipHead(160, 160, 1) else icon.Transform.LocalScale = Vector3(1, 1, 1) end
  end)
  show()
end

local function bigPicture(parts)
  local label = parts.Switch:GetBelow(Engine.UI.Label)
  local picture

  -- Every UIDynamicLoadImage loads through the first function, and gives its picture back through the second.
  KZ.ResourcesLoad.SetLuaLoadResourceFunc(function(path, type)
    parts.BigTold.Text = "Loaded"
    return KZ.ResourcesLoad.LoadObject(path, type)
  end)
  KZ.ResourcesLoad.SetLuaUnloadResourceFunc(function(path)
    if Exists(parts.BigTold) then parts.BigTold.Text = "Given back" end
    KZ.ResourcesLoad.UnuseAsset(path)
  end)

  local function switch()
    if picture then
      Engine.SceneObject.Destroy(picture)
      picture = nil
    else
      picture = Engine.SceneObject.Copy(parts.Picture, parts.Frame.Transform)
      picture:SetActive(true)
    end
    label.Text = picture and "Put away" or "Show"
  end
  parts.Switch.Clicked:Add(switch)
  switch()
end

return function()
  local parts = _G_LuaView -- at once: the next view overwrites it
  for status, name in ipairs(SERVERS) do
    if not KZ.ServerListInstance.GetServerByServerName(name) then
      KZ.ServerListInstance._AddServer(name, "127.0.0.1", 8600 + status, 8760, status - 1, -1, 1)
    end
  end
  portrait(parts)
  bigPicture(parts)
end
