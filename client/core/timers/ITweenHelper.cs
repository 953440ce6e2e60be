using System;
using Engine;

namespace KZ;

/// <summary>Named timeouts, value tweens and moves. Each belongs to an object and ends with it, without its final callback.</summary>
public static class ITweenHelper
{
    const string Timeout = "_ITween_Timeout_";

    /// <summary>What the full names of value tweens begin with.</summary>
    internal const string ValueTo = "_ITween_ValueTo_";

    /// <summary>Doesn't replace a running timeout of the same name; to restart one, clear it first.</summary>
    public static void CreateTimeout(SceneObject go, Action? callback, float time, string? name = "") =>
        Tweens.After(go, time, callback, Timeout + name);

    public static void ClearTimeout(SceneObject timeObject, string? name = "") => Tweens.Stop(timeObject, Timeout + name);

    public static void TickValue(SceneObject go, float time, float from, float to, Action<float>? update, Action? finish) =>
        TickValue(go, time, from, to, update, finish, Ease.Linear, "");

    public static void TickValue(SceneObject go, float time, float from, float to, Action<float>? update, Action? finish,
        Ease easeType, string? name) => Tweens.Value(go, from, to, time, update, finish, easeType, ValueTo + name);

    public static void MoveTo(SceneObject go, float x, float y, float z, float time, Action? callback) =>
        MoveTo(go, x, y, z, time, callback, Ease.Linear, "", false);

    public static void MoveTo(SceneObject go, float x, float y, float z, float time, Action? callback,
        Ease easeType, string? name, bool local)
    {
        go.SetActive(true);
        Tweens.Move(go, new(x, y, z), time, callback, easeType, "_ITween_MoveTo_" + name, local);
    }

    /// <summary>The points lie in the parent's space; the object jumps to the first.</summary>
    public static void MovePath(SceneObject go, Vector3[] path, float time, Action? callback, string? name = "")
    {
        go.SetActive(true);
        Tweens.MovePath(go, path, time, callback, "_ITween_MovePath_" + name);
    }

    /// <summary>Stops the tweens with this full name, prefix included, on all objects. Null stops every tween.</summary>
    public static void Cancel(string? name)
    {
        if (name is null) Tweens.StopAll();
        else Tweens.StopNamed(name);
    }
}
