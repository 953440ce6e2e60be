using System;

namespace Engine;

public static partial class Tweens
{
    /// <summary>Calls back once after some game time, unless it is stopped or the object is destroyed first.</summary>
    public static void After(SceneObject o, float seconds, Action? done, string name = "") =>
        Start(o, name, false, 0, 1, seconds, Ease.Linear, null, done);

    /// <summary>Hands a number to the step call in each frame, on its way from one value to the other.</summary>
    public static void Value(
        SceneObject o, float from, float to, float seconds, Action<float>? step, Action? done = null,
        Ease ease = Ease.Linear, string name = "") =>
        Start(o, name, false, from, to, seconds, ease, step, done);

    /// <summary>
    /// Moves the object from where it is, by its world or its local position. Replaces a move that is under way, whose final callback
    /// isn't called.
    /// </summary>
    public static void Move(
        SceneObject o, Vector3 to, float seconds, Action? done = null, Ease ease = Ease.Linear, string name = "", bool local = false)
    {
        Vector3? start = null;
        StartMove(o, name, seconds, ease, done, share =>
        {
            var transform = o.Transform;
            start ??= local ? transform.LocalPosition : transform.Position;
            var place = share == 1 ? to : Vector3.LerpUnclamped(start.Value, to, share);
            if (local) transform.LocalPosition = place;
            else transform.Position = place;
        });
    }

    /// <summary>
    /// Moves the object at even speed along straight lines from point to point, starting at the first; the points are local
    /// positions.
    /// </summary>
    public static void MovePath(SceneObject o, Vector3[] path, float seconds, Action? done = null, string name = "")
    {
        if (path.Length == 0) throw new ArgumentException($"'{o.Path}' can't follow a path without points", nameof(path));
        var length = 0f;
        for (var i = 1; i < path.Length; i++) length += Vector3.Distance(path[i - 1], path[i]);
        StartMove(o, name, seconds, Ease.Linear, done,
            share => o.Transform.LocalPosition = share == 1 ? path[^1] : PointOn(path, share * length));
    }

    /// <summary>Stops the object's tweens of exactly that name, or all its named ones. The final callback isn't called.</summary>
    public static void Stop(SceneObject o, string? name = null)
    {
        foreach (var tween in s_running)
            if (tween is NamedTween named && named.Object == o && (name is null || named.Name == name)) named.Kill();
    }

    /// <summary>Stops the tweens of exactly that name on all objects.</summary>
    public static void StopNamed(string name)
    {
        foreach (var tween in s_running)
            if (tween is NamedTween named && named.Name == name) named.Kill();
    }

    /// <summary>Stops every named tween, timeouts included.</summary>
    public static void StopAll()
    {
        foreach (var tween in s_running)
            if (tween is NamedTween) tween.Kill();
    }

    static void StartMove(SceneObject o, string name, float seconds, Ease ease, Action? done, Action<float> step)
    {
        foreach (var tween in s_running)
            if (tween is NamedTween { Moves: true } named && named.Object == o) named.Kill();
        Start(o, name, true, 0, 1, seconds, ease, step, done);
    }

    static void Start(
        SceneObject o, string name, bool moves, float from, float to, float seconds, Ease ease, Action<float>? step, Action? done)
    {
        o.RequireAlive();
        if (!s_spare.TryPop(out var tween)) tween = new();
        tween.Set(o, name, moves, from, to, seconds, ease, step, done);
        tween.Play();
    }

    static Vector3 PointOn(Vector3[] path, float way)
    {
        for (var i = 1; i < path.Length; i++)
        {
            var part = Vector3.Distance(path[i - 1], path[i]);
            if (way < part) return Vector3.Lerp(path[i - 1], path[i], way / part);
            way -= part;
        }
        return path[^1];
    }
}
