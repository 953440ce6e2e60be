-- The scene gallery/widgets: a page for each tab, copied from the template of its name when the tab is first opened.

local Gallery = {}

local function forEachBelow(object, class, f)
  local found = object:GetAllBelow(class)
  for index = 0, found.Length - 1 do f(found[index]) end
end

-- A page may hold several views, each with a module that fills it. The module is a function that takes its parts from _G_LuaView.
local function fill(view)
  if view.isCell then return end
  view:SetGlobal()
  require(view.uiName)()
end

function Gallery.Open()
  local pages, room = {}, Engine.SceneObject.Find("UICanvas/Pages").Transform

  local function show(name, isOn)
    if isOn and not pages[name] then
      pages[name] = KZ.ResourcesLoad.LoadInstantiate("Gallery/Widgets/" .. name .. ".prefab")
      pages[name].Transform:SetParent(room, false)
      forEachBelow(pages[name], KZ.UILuaView, fill)
    end
    if pages[name] then pages[name]:SetActive(isOn) end
  end

  forEachBelow(Engine.SceneObject.Find("UICanvas/Tabs"), Engine.UI.Toggle, function(tab)
    tab.Changed:Add(function(isOn) show(tab.Name, isOn) end)
    show(tab.Name, tab.Value)
  end)
end

return Gallery
