-- The tab "Drag" of the scene gallery/widgets.

local THINGS = {
  { name = "Lantern", picture = "PaperLantern" },
  { name = "Letter", picture = "SealedLetter" },
  { name = "Paper boat", picture = "PaperBoat" },
}

return function()
  local parts = _G_LuaView -- at once: the next view overwrites it
  local boats = { parts.Boats.Transform:Find("Left"), parts.Boats.Transform:Find("Right") }

  -- No onPointerExit follows a drop, so the end of the drag puts the lights out too.
  local function darken()
    for _, boat in ipairs(boats) do boat:Find("Light").Object:SetActive(false) end
  end

  for _, boat in ipairs(boats) do
    local light, load = boat:Find("Light").Object, boat:Find("Load"):Get(Engine.UI.Label)
    local border, taken = boat:Get(KZ.UILuaDropEnterAndExit), 0
    border.onPointerEnter = function() light:SetActive(true) end
    border.onPointerExit = function() light:SetActive(false) end
    -- A UILuaDrag passes its item, a UILuaItemDrag the instance of its cell.
    boat:Get(KZ.UILuaDrop).onDrop = function(dragged, data)
      local item = data.data or data
      taken = taken + 1
      load.Text = taken .. " on board"
      parts.BoatsTold.Text = item.name .. " went on board"
    end
  end

  local items = {}
  for i = 1, 12 do
    local thing = THINGS[(i - 1) % #THINGS + 1]
    items[i] = {
      name = thing.name .. " " .. i,
      picture = KZ.ResourcesLoad.LoadObjectResourceOnly(thing.picture, Engine.Sprite),
      onBegin = function(item) parts.BoatsTold.Text = item.name .. " is dragged" end,
      onEnd = darken,
    }
  end
  parts.Held:SetData(items)
  parts.Pulled:SetData(items)

  parts.ImageDrop.onDrop = function() parts.PairsTold.Text = "The slot shows the image" end
  parts.ItemDrop.onDrop = function(dragged) parts.PairsTold.Text = dragged.Name .. " was dropped" end

  local function showTip(isHeld, text)
    parts.Tip:SetActive(isHeld)
    parts.TipText.Text = text
  end
  parts.Lantern:AddListener(showTip)
  local hints = parts.Hints:GetAllBelow(KZ.UIPurePressedEventTrigger)
  for i = 0, hints.Length - 1 do hints[i]:AddListener(showTip) end
end
