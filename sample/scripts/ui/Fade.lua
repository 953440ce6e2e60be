-- Fade(group, alpha, seconds) brings a CanvasGroup to that alpha; `seconds` is the time for the whole way between 0 and 1.
-- It returns its routine, which can be waited for or stopped, and which ends with the group.

local function run(group, goal, seconds)
  local alpha = group.Alpha
  while alpha ~= goal do
    coroutine.yield()
    if not Exists(group) then return end
    local step = Engine.Time.RealDelta / seconds
    alpha = math.min(math.max(goal, alpha - step), alpha + step)
    group.Alpha = alpha
  end
end

return function(group, alpha, seconds) return Routine.Start(run, group, alpha, seconds) end
