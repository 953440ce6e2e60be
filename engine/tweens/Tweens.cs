using System.Collections.Generic;

namespace Engine;

/// <summary>
/// Runs all tweens. The named ones are started here and known by object and name only; those of components are started
/// by their component or found by its target and id. Neither kind is touched by the calls meant for the other.
/// </summary>
public static partial class Tweens
{
    static readonly List<Tween> s_running = [];
    static readonly List<TweenComponent> s_components = [];
    static readonly Stack<NamedTween> s_spare = [];
    static bool s_recycles;
    static LogKind s_log = LogKind.Log;

    /// <summary>
    /// Settings of a run: whether finished tweens are pooled, and the log level of the tweens' own messages. Exceptions in callbacks
    /// are always caught, whatever <paramref name="safe"/> says.
    /// </summary>
    public static void Start(bool recycle, bool safe, LogKind log)
    {
        s_recycles = recycle;
        s_log = log;
    }

    /// <summary>Plays the tweens of that id which animate the object from their start, delays included.</summary>
    public static void Restart(SceneObject target, string id)
    {
        foreach (var component in s_components.ToArray())
            if (component && component.Animated == target && component.Id == id) component.Restart();
    }

    /// <summary>Takes all tweens that animate the object back to their start.</summary>
    public static void Rewind(SceneObject target)
    {
        foreach (var component in s_components.ToArray())
            if (component && component.Animated == target) component.Rewind();
    }

    internal static void Join(Tween tween)
    {
        if (tween.Listed) return;
        tween.Listed = true;
        s_running.Add(tween);
    }

    internal static void Join(TweenComponent component) => s_components.Add(component);
    internal static void Leave(TweenComponent component) => s_components.Remove(component);

    internal static void Warn(string text)
    {
        if (s_log >= LogKind.Warning) Log.Warning(text);
    }

    internal static void Reset()
    {
        s_running.Clear();
        s_components.Clear();
        s_spare.Clear();
        s_recycles = false;
        s_log = LogKind.Log;
    }

    /// <summary>Tweens started by callbacks get their first step in a second walk; those started there wait for the next frame.</summary>
    [FramePart(Phase.Routines)]
    static void Run()
    {
        for (int walk = 0, i = 0; walk < 2; walk++)
            for (var count = s_running.Count; i < count; i++) s_running[i].Step();
        var kept = 0;
        for (var i = 0; i < s_running.Count; i++)
        {
            if (s_running[i].IsPlaying) s_running[kept++] = s_running[i];
            else Drop(s_running[i]);
        }
        s_running.RemoveRange(kept, s_running.Count - kept);
    }

    static void Drop(Tween tween)
    {
        tween.Listed = false;
        if (!s_recycles || tween is not NamedTween named) return;
        named.Clear();
        s_spare.Push(named);
    }
}
