-- The line below the debug-login panel of gallery/tools: what the scripts read of it.

local state = KZ.DebugStartLuaState

return function()
  local line = Engine.SceneObject.Find("LoginValues"):Get(Engine.UI.Label)
  while Exists(line) do
    line.Text = string.format("%s   type: %s   id: %s",
      state.IsOpenDebugLogin and "on" or "off", state.DebugLoginPlatformType, state.DebugLoginPlatformID)
    coroutine.yield()
  end
end
