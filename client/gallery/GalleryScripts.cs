using Scripting;
using Veltra.Framework.Lua;

namespace KZ;

/// <summary>Opens views of the galleries whose parts are driven by scripts.</summary>
static class GalleryScripts
{
    /// <summary>Calls the function that the view's module returns. By now the scripts must have been started.</summary>
    public static void Open(UILuaView view)
    {
        view.SetGlobal();
        using var require = LuaScriptMgr.Instance.GetLuaFunction("require")!;
        using var open = require.Invoke<LuaFunction, string?>(view.uiName);
        open.SafeCall();
    }
}
