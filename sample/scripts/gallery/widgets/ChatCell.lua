-- A message of the chat in the scene gallery/widgets. One instance serves many messages in turn.

local ChatCell = {}
ChatCell.__index = ChatCell

local WIDEST, PADDING = 504, 36
local ORANGE, NIGHT = Color(0.72, 0.32, 0.16, 1), Color(0.17, 0.2, 0.42, 1)
local LEFT, RIGHT = Engine.TextAnchor.MiddleLeft, Engine.TextAnchor.MiddleRight

function ChatCell:new() return setmetatable({}, self) end

function ChatCell:OnInit()
  self.elements.Text:AddHyperlinkListener(function(link) self.data.open(link) end)
end

function ChatCell:UpdateView()
  local message, parts = self.data, self.elements
  local side = message.isOwn and 1 or 0
  parts.Name.Text = message.name
  parts.Name.Alignment = message.isOwn and RIGHT or LEFT
  parts.Text.Text = message.text

  local bubble = parts.Bubble.RectTransform
  parts.Bubble.Color = message.isOwn and ORANGE or NIGHT
  bubble.AnchorMin, bubble.AnchorMax, bubble.Pivot = Vector2(side, 0), Vector2(side, 1), Vector2(side, 0.5)
  bubble.AnchoredPosition = Vector2(0, bubble.AnchoredPosition.y)
  bubble.SizeDelta = Vector2(math.min(parts.Text.PreferredWidth + 1, WIDEST) + PADDING, bubble.SizeDelta.y)
end

return ChatCell
