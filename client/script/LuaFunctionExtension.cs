namespace Scripting;

/// <summary>Calls script functions that may be null, or whose state has ended. A script's error is still thrown.</summary>
public static class LuaFunctionExtension
{
    public static void SafeCall(this LuaFunction? function)
    {
        if (function != null) function.Call();
    }

    public static void SafeCall(this LuaFunction? function, object? arg)
    {
        if (function != null) function.Call(arg);
    }

    /// <summary>Each element is passed as a separate argument.</summary>
    public static void SafeCall(this LuaFunction? function, params object?[] args)
    {
        if (function != null) function.Call(args);
    }
}
