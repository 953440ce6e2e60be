-- The helpers for layout and places on the page "Helpers" of the scene gallery/widgets.

local STEP = 14 -- units between two values of the chart
local PUSHES = { Vector3(900, 0, 0), Vector3(0, 700, 0), Vector3(-1800, 0, 0), Vector3(0, -1400, 0) }

local function openRadar(parts)
  local canvas = KZ.ResourcesLoad.LoadInstantiate("Gallery/Widgets/Helpers/Chart.prefab")
  local chart = canvas:GetBelow(DrawPentagon)
  local function roll()
    chart.Length = STEP * canvas:Get(Engine.Canvas).ScaleFactor
    local values = {}
    for axis = 1, 5 do
      values[axis] = math.random(1, 5)
      chart["Vertindex" .. axis] = values[axis]
    end
    parts.RadarTold.Text = table.concat(values, " · ")
  end
  parts.Roll.Clicked:Add(roll)
  roll()
  -- It has a canvas of its own, which isn't hidden with the page.
  Engine.SceneObject.Find("UICanvas/Tabs/Helpers"):Get(Engine.UI.Toggle).Changed:Add(function(isOn) canvas:SetActive(isOn) end)
end

local function openTip(parts)
  local count = 0
  parts.Push.Clicked:Add(function()
    parts.Tip.LocalPosition = parts.Tip.LocalPosition + PUSHES[count % #PUSHES + 1]
    count = count + 1
    parts.TipTold.Text = "Pushed out: " .. count
  end)
end

local function openFitters(parts)
  parts.Again.Clicked:Add(function()
    parts.Late.Transform.SizeDelta = Vector2(130, 30)
    parts.Late:SetActive(false)
    parts.Late:SetActive(true)
    parts.FittersTold.Text = "The left one waits first"
  end)
  parts.More.Clicked:Add(function()
    local text = parts.Text.Text
    parts.Text.Text = #text > 60 and "A line" or text .. "\nand another"
    parts.FittersTold.Text = "The right one has another text"
  end)
end

return function()
  local parts = _G_LuaView -- at once: the next view overwrites it
  openRadar(parts)
  openTip(parts)
  openFitters(parts)
end
