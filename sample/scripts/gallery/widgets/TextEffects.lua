-- The effects and fitters of the page "Text" of the scene gallery/widgets.

local PIECES = { "A calm lake", "and a full moon.", "The ferry waits", "until the last lantern", "is home." }

local function openTyping(parts)
  local writer = parts.Writer
  parts.Type.Clicked:Add(function() writer:Play() end)
  parts.Pause.Clicked:Add(function()
    if writer:IsPlaying() then writer:Pause() else writer:Resume() end
  end)
  parts.All.Clicked:Add(function() writer:Stop() end)
  Routine.Start(function()
    while Exists(parts.TypingTold) do
      parts.TypingTold.Text = writer:IsPlaying() and "It types" or "It rests"
      coroutine.yield(0.1)
    end
  end)
end

local function openDigits(parts)
  local wishes = 73204
  local function change(by)
    wishes = wishes + by
    parts.Number:SetText(tostring(wishes))
    parts.Change:SetText(("%+d"):format(by))
    parts.DigitsTold.Text = by > 0 and "It has grown" or "It has shrunk"
  end
  parts.More.Clicked:Add(function() change(137) end)
  parts.Less.Clicked:Add(function() change(-9026) end)
  change(1)
end

local function openFitting(parts)
  local count = 0
  local function lengthen()
    count = count % #PIECES + 1
    local text = table.concat(PIECES, " ", 1, count)
    parts.Fitted.text.Text, parts.Bubble:Get(Engine.UI.Label).Text, parts.Sized.Text = text, text, text
    parts.Fitted:Resize()
    parts.Bubble:SetSize()
    parts.FittingTold.Text = ("%d of %d parts"):format(count, #PIECES)
  end
  parts.Longer.Clicked:Add(lengthen)
  lengthen()
end

return function()
  local parts = _G_LuaView -- at once: the next view overwrites it
  openTyping(parts)
  openDigits(parts)
  openFitting(parts)
end
