-- What a festival adds to the title: the line about tonight's lanterns.

local cjson = require "cjson.safe"
local Dictionary = require "Dictionary"
local Fade = require "ui.Fade"

local Festival = {}

-- 1204 is "1,204".
local function grouped(number)
  if number < 1000 then return ("%d"):format(number) end
  return ("%s,%03d"):format(grouped(math.floor(number / 1000)), number % 1000)
end

-- Without an answer that makes sense the line stays away.
function Festival.Decorate(title)
  KZ.KZHttpHelper.CreateHttpRequest(KZ.Utils.GetAddressPrefix() .. "wishes.json", function(request)
    local wishes = cjson.decode(request.responseText)
    if not title:IsOpen() or type(wishes) ~= "table" or type(wishes.lanterns) ~= "number" then return end
    title.elements.tonightText.Text = Dictionary.Text("_TITLE_TONIGHT", grouped(wishes.lanterns))
    title.elements.tonight.Object:SetActive(true)
    Fade(title.elements.tonight, 1, 0.5)
  end)
end

return Festival
