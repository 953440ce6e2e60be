-- Loads what will be shown soon, so that it appears without a stall. It stays loaded until the next curtain.

local Ahead = {}

local held, waiting = {}, {}
local worker -- the routine that loads what waits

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

-- Returns at once. One follows the other, so that each frame has little to do for them.
function Ahead.Queue(paths)
  for _, path in ipairs(paths) do waiting[#waiting + 1] = path end
  worker = worker or Routine.Start(function()
    coroutine.yield()
    while #waiting > 0 do coroutine.yield(load(table.remove(waiting, 1))) end
    worker = nil
  end)
end

function Ahead.Release()
  if worker then Routine.Stop(worker) end
  for _, path in ipairs(held) do KZ.ResourcesLoad.UnuseAsset(path) end
  worker, held, waiting = nil, {}, {}
end

return Ahead
