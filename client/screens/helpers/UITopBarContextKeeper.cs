using Engine;
using Veltra.Framework.Lua;

namespace KZ;

/// <summary>
/// Belongs on a screen with its own currency bar: while the screen exists, the scripts' common bar shows the screen's currencies.
/// </summary>
public sealed class UITopBarContextKeeper : ScriptComponent
{
    const string Manager = "SystemManager";

    public int[] currencyKeys = [];

    protected override void CreateStep()
    {
        if (!Call("PushCurFundCurrencyListToStack") || currencyKeys.Length == 0) return;
        using var manager = LuaScriptMgr.Instance.Initialised.GetTable(Manager)!;
        using var list = manager.NewTable("currencyList");
        for (var i = 0; i < currencyKeys.Length; i++) list.Set(i, currencyKeys[i]);
        Call("RefreshUICommonFundCurrency", list);
    }

    protected override void DestroyStep() => Call("PopFundCurrencyListStack");

    /// <summary>False when the scripts have no such function.</summary>
    static bool Call(string name, params object?[] arguments)
    {
        using var function = LuaScriptMgr.Instance.GetLuaFunction($"{Manager}.{name}");
        if (function == null) return false;
        function.Call(arguments);
        return true;
    }
}
