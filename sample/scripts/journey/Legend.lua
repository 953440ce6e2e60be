-- The legend of the map on which the player chooses the way. It names only what is on the map.

local Image = Engine.UI.Image

local Legend = {}
Legend.__index = Legend

function Legend:new()
  return setmetatable({}, self)
end

local function iconOf(row)
  return row:Find("Icon"):Get(Image).Sprite
end

function Legend:OnInit()
  Routine.Start(function()
    coroutine.yield() -- the map has its nodes
    coroutine.yield() -- and they their icons
    if not Exists(self.gameObject) then return end
    local nodes, rows, shown = self.elements.nodes.Transform, self.gameObject.Transform, {}
    for i = 0, nodes.ChildCount - 1 do shown[iconOf(nodes:GetChild(i))] = true end
    for i = 0, rows.ChildCount - 1 do
      local row = rows:GetChild(i)
      row.Object:SetActive(shown[iconOf(row)] == true)
    end
  end)
end

return Legend
