-- Fade(group, alpha, seconds) brings a CanvasGroup to that alpha. `seconds` is the time for the whole way between 0 and 1.
-- It returns its routine, which can be waited for or stopped, and which ends with the group.

local function run(group, goal, seconds)
  while Exists(group) and group.Alpha ~= goal do
    coroutine.yield()
    if not Exists(group) then return end
    local step = Engine.Time.RealDelta / seconds
    group.Alpha = math.min(math.max(goal, group.Alpha - step), group.Alpha + step)
  end
end

return function(group, alpha, seconds) return Routine.Start(run, group, alpha, seconds) end
