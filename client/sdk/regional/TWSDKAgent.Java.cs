using System;
using System.Collections.Generic;
using Engine;

public sealed partial class TWSDKAgent
{
    internal const string ProxyClass = "com.kelm.vesperlib_tw.VesperTWSDK";

    static JavaObject? mJavaObject;

    JavaClass? _SDKProxy;

    static JavaObject? Activity => mJavaObject ??= Catching(JavaRuntime.GetActivity);

    JavaClass? SDKProxy => _SDKProxy ??= Catching(static () => new JavaClass(ProxyClass));

    /// <summary>A "java.util.HashMap" of the entries; an empty one for null.</summary>
    public static JavaObject CreateJavaMapFromDictainary(IDictionary<string, string?>? parameters)
    {
        var map = new JavaObject("java.util.HashMap");
        if (parameters is null) return map;
        foreach (var (key, value) in parameters)
        {
            using JavaObject javaKey = new("java.lang.String", key), javaValue = new("java.lang.String", value);
            map.Call("put", javaKey, javaValue);
        }
        return map;
    }

    // A call that fails is logged and returns the default value. The overloads without a target call the current activity.
    internal static void AndroidCall(string method, params object?[] args) => AndroidCall(Activity, method, args);

    internal static T? AndroidCall<T>(string method, params object?[] args) => AndroidCall<T>(Activity, method, args);

    internal static void AndroidCall(JavaObject? target, string method, params object?[] args) => AndroidCall<object>(target, method, args);

    internal static T? AndroidCall<T>(JavaObject? target, string method, params object?[] args) =>
        Catching(() => Existing(target, method).Call<T>(method, args));

    internal static void AndroidCallStatic(string method, params object?[] args) => AndroidCallStatic(Activity, method, args);

    internal static T? AndroidCallStatic<T>(string method, params object?[] args) => AndroidCallStatic<T>(Activity, method, args);

    internal static void AndroidCallStatic(JavaObject? target, string method, params object?[] args) =>
        AndroidCallStatic<object>(target, method, args);

    internal static T? AndroidCallStatic<T>(JavaObject? target, string method, params object?[] args) =>
        Catching(() => Existing(target, method).CallStatic<T>(method, args));

    void Call(string method, params object?[] args) => AndroidCallStatic(SDKProxy, method, args);

    T? Ask<T>(string method) => AndroidCallStatic<T>(SDKProxy, method);

    void SetCallback() => Call("SetCallback", new TWSDKCallbackStruct());

    static JavaObject Existing(JavaObject? target, string method) =>
        target ?? throw new JavaException($"{method} was not called: its Java object is missing");

    static T? Catching<T>(Func<T> call)
    {
        try { return call(); }
        catch (JavaException e)
        {
            Log.Error($"TWSDKAgent: {e.Message}");
            return default;
        }
    }
}
