namespace Scripting;

/// <summary>Calls of script functions that may be missing, or gone with their state. A script's error still comes out.</summary>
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

    /// <summary>Each element is an argument of its own.</summary>
    public static void SafeCall(this LuaFunction? function, params object?[] args)
    {
        if (function != null) function.Call(args);
    }
}
