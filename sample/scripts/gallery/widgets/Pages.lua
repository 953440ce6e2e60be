-- The tab "Pages" of the scene gallery/widgets: lists that move by whole items or pages.

local WISHES = {
  "A calm crossing for the ferry", "That the plum tree bears again", "A letter from my brother", "Snow, but not before the harvest",
  "To win the boat race just once", "A roof that keeps the rain out", "That the soup turns out right", "One more night like this",
}
local TALE = {
  "On one night a year paper lanterns drift down onto the lake, each somebody's wish.",
  "This year something in the marsh puts them out.",
  "Wren, who carries the first lantern, goes round the shore to find it.",
  "Bram rows her over, and Tolle rings the bell so that they find their way back.",
  "Behind the reeds the water is quite still, and a cold green light waits on it.",
}

-- Data for cells that show a text and write it into a label when they are tapped.
local function cells(count, titleOf, told)
  local data = {}
  for i = 1, count do
    data[i] = { title = titleOf(i), tap = function(title) told.Text = title end }
  end
  return data
end

-- The pager itself is wired in the template. What it shows can be heard from its toggles.
local function openPlaces(parts)
  local names = { Harbour = "Willow Harbour", Marsh = "The Reed Marsh", Shrine = "The Sunken Shrine" }
  for part, name in pairs(names) do
    parts[part].Changed:Add(function(isOn) if isOn then parts.Place.Text = name end end)
  end
end

local function openLanterns(parts)
  local COUNT, first = 14, 0 -- indexes count from 0

  local function move(by)
    first = math.max(0, math.min(first + by, COUNT - parts.Lanterns.visibleCount))
    parts.Lanterns:ScrollToIndex(first, false)
    parts.Lantern.Text = ("No. %d to %d of %d"):format(first + 1, first + parts.Lanterns.visibleCount, COUNT)
  end
  parts.Back.Clicked:Add(function() move(-parts.Lanterns.visibleCount) end)
  parts.Next.Clicked:Add(function() move(parts.Lanterns.visibleCount) end)
  parts.Lanterns:SetData(cells(COUNT, function(i) return "No. " .. i end, parts.Lantern))
  move(0)
end

local function openWishes(parts)
  local scroll = parts.Wishes.scroll
  local function tell()
    parts.Wish.Text = ("Wish %d of %d"):format(math.floor(scroll.HorizontalNormalizedPosition * (#WISHES - 1) + 0.5) + 1, #WISHES)
  end
  parts.Wishes:SetData(cells(#WISHES, function(i) return WISHES[i] end, parts.Wish))
  scroll.Changed:Add(tell)
  tell()
end

local function openShelves(parts)
  local views = parts.Shelves:GetAllBelow(Engine.UI.ScrollView)
  for i = 0, views.Length - 1 do
    views[i].Changed:Add(function() parts.Shelf.Text = i == 0 and "The list moves" or "Shelf " .. i .. " moves" end)
  end
  parts.Shelf.Text = "Nothing has moved yet"
end

local function openTale(parts)
  local told = 0
  local function tell()
    told = told % #TALE + 1
    parts.Tale.Text = table.concat(TALE, " ", 1, told)
  end
  parts.More.Clicked:Add(tell)
  tell()
  Routine.Start(function()
    while Exists(parts.Tale) do
      parts.TaleTold.Text = parts.TaleView.Enabled and "It scrolls" or "It fits"
      coroutine.yield(0.1)
    end
  end)
end

return function()
  local parts = _G_LuaView -- at once: the next view overwrites it
  openPlaces(parts)
  openLanterns(parts)
  openWishes(parts)
  parts.Letters:SetData(cells(10, function(i) return "Letter " .. i end, parts.Letter))
  parts.Letter.Text = "Slide them, or tap one"
  openShelves(parts)
  openTale(parts)
end
