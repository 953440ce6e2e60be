-- Loads what will be shown soon, so that it appears without a stall. It stays loaded until the next curtain.

local Ahead = {}

local held = {}
local queue

local function load(path)
  held[#held + 1] = path
  return KZ.ResourcesLoad.LoadAhead(path, path:find("%.prefab$") and Engine.SceneObject or Engine.Sprite)
end

-- To be called in a routine, which goes on when everything is there.
function Ahead.Load(paths)
  local loads = {}
  for number, path in ipairs(paths) do loads[number] = load(path) end
  for _, one in ipairs(loads) do coroutine.yield(one) end
end

-- Returns at once. One follows the other, so that each frame has little to do for them. Takes the place of an earlier queue.
function Ahead.Queue(paths)
  if queue then Routine.Stop(queue) end
  queue = Routine.Start(function()
    for _, path in ipairs(paths) do coroutine.yield(load(path)) end
  end)
end

function Ahead.Release()
  if queue then Routine.Stop(queue) end
  for _, path in ipairs(held) do KZ.ResourcesLoad.UnuseAsset(path) end
  queue, held = nil, {}
end

return Ahead
