-- The script cell of a fight. Skirmish.lua makes its data.

local Class = require "Class"
local Dictionary = require "Dictionary"

local EncounterCard = Class()

function EncounterCard:OnInit()
  self.elements.button.Clicked:Add(function() self.data.start() end)
end

function EncounterCard:UpdateView()
  local elements, data = self.elements, self.data
  self.gameObject.Name = data.encounter.name
  elements.title.Text = Dictionary.Text(data.encounter.name)
  elements.note.Text = Dictionary.Text(data.encounter.note)
  elements.result.Text = data.result
  for number, head in ipairs { elements.head1, elements.head2 } do
    head:SetActive(data.heads[number] ~= nil)
    head.Transform:Find("Round/Picture"):Get(Engine.UI.Image).Sprite = data.heads[number]
  end
end

return EncounterCard
