using System.Collections.Generic;
using System.Runtime.InteropServices;

namespace Engine.UI;

/// <summary>Fades the tints of graphics. Uses real time, so that menus work while the game is paused.</summary>
static class TintFades
{
    record struct Fade(Graphic Graphic, Color From, Color To, float Seconds, float Passed);

    static readonly List<Fade> s_running = [];

    static TintFades() => Game.Ended += s_running.Clear;

    /// <summary>With a duration of 0, or on a disabled graphic, the tint is set at once.</summary>
    public static void Start(Graphic graphic, Color to, float seconds)
    {
        for (var i = s_running.Count - 1; i >= 0; i--)
            if (ReferenceEquals(s_running[i].Graphic, graphic)) s_running.RemoveAt(i);
        if (seconds > 0 && graphic.IsOn && !graphic.Tint.Equals(to)) s_running.Add(new(graphic, graphic.Tint, to, seconds, 0));
        else graphic.Tint = to;
    }

    [FramePart(Phase.Routines)]
    static void Run()
    {
        if (s_running.Count == 0) return;
        foreach (ref var fade in CollectionsMarshal.AsSpan(s_running))
        {
            fade.Passed += Time.RealDelta;
            if (fade.Graphic) fade.Graphic.Tint = Color.Lerp(fade.From, fade.To, fade.Passed / fade.Seconds);
        }
        s_running.RemoveAll(static fade => !fade.Graphic || fade.Passed >= fade.Seconds);
    }
}
