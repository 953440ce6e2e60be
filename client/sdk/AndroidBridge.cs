using System;
using System.Collections;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.Events;
using KZ;
using Scripting;
using Veltra.Framework.Lua;

/// <summary>What both SDK agents need to talk to the phone's Java side. For the main thread.</summary>
static class AndroidBridge
{
    static JavaObject? s_activity;

    static AndroidBridge() => Game.Ended += static () => s_activity = null;

    /// <summary>The current activity, or null, with a line in the log, when there is none.</summary>
    public static JavaObject? Activity => s_activity ??= Catching(JavaRuntime.GetActivity);

    // A call that fails is logged and returns the default value. The overloads without a target call the current activity.
    public static void AndroidCall(string method, params object?[] args) => AndroidCall(Activity, method, args);

    public static T? AndroidCall<T>(string method, params object?[] args) => AndroidCall<T>(Activity, method, args);

    public static void AndroidCall(JavaObject? target, string method, params object?[] args) => AndroidCall<object>(target, method, args);

    public static T? AndroidCall<T>(JavaObject? target, string method, params object?[] args) =>
        Catching(() => Existing(target, method).Call<T>(method, args));

    public static void AndroidCallStatic(string method, params object?[] args) => AndroidCallStatic(Activity, method, args);

    public static T? AndroidCallStatic<T>(string method, params object?[] args) => AndroidCallStatic<T>(Activity, method, args);

    public static void AndroidCallStatic(JavaObject? target, string method, params object?[] args) =>
        AndroidCallStatic<object>(target, method, args);

    public static T? AndroidCallStatic<T>(JavaObject? target, string method, params object?[] args) =>
        Catching(() => Existing(target, method).CallStatic<T>(method, args));

    /// <summary>The Java class, or null, with a line in the log, when there is none.</summary>
    public static JavaClass? FindClass(string name) => Catching(() => new JavaClass(name));

    /// <summary>A "java.util.HashMap" of the entries; an empty one for null.</summary>
    public static JavaObject CreateMap(IDictionary<string, string?>? entries)
    {
        var map = new JavaObject("java.util.HashMap");
        if (entries is null) return map;
        foreach (var (key, value) in entries)
        {
            using JavaObject javaKey = new("java.lang.String", key), javaValue = new("java.lang.String", value);
            map.Call("put", javaKey, javaValue);
        }
        return map;
    }

    /// <summary>Pairs keys and values up to the shorter array. What isn't a string becomes null.</summary>
    public static IEnumerable<(string? Key, string? Value)> Pair(object?[]? keys, object?[]? values) =>
        (keys ?? []).Zip(values ?? [], static (key, value) => (key as string, value as string));

    /// <summary>Saves the screen at <see cref="Utils.GetShareImagePath"/>. The callback runs only when the file has been written.</summary>
    public static IEnumerator CaptureScreen(string? imageName, EventAction<int>? callBack, int shareChannelType)
    {
        yield return Wait.FrameEnd;
        yield return Wait.FrameEnd;
        if (string.IsNullOrEmpty(imageName) || Utils.GetShareImagePath(imageName) is not { Length: > 0 } path) yield break;
        WholeFile.Write(path, ScreenAsPng());
        yield return new Seconds(0.5f);
        callBack?.Invoke(shareChannelType);
    }

    /// <summary>Calls a global function of the scripts, if there is one.</summary>
    public static void CallScript(string name)
    {
        using var function = LuaScriptMgr.Instance.GetLuaFunction(name);
        function.SafeCall();
    }

    static byte[] ScreenAsPng()
    {
        var picture = new Texture2D(Screen.Width, Screen.Height, TextureFormat.RGB24, mipMaps: false);
        try
        {
            picture.ReadPixels(new(0, 0, picture.Width, picture.Height), 0, 0);
            return picture.EncodePng();
        }
        finally { SceneObject.Destroy(picture); }
    }

    static JavaObject Existing(JavaObject? target, string method) =>
        target ?? throw new JavaException($"{method} was not called: its Java object is missing");

    static T? Catching<T>(Func<T> call)
    {
        try { return call(); }
        catch (JavaException e)
        {
            Log.Error($"Operator SDK: {e.Message}");
            return default;
        }
    }
}
