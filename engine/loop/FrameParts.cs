using System;
using System.Linq;

namespace Engine;

/// <summary>The static methods that run at the start of a game or make up its frames, gathered once per set of modules.</summary>
static class FrameParts
{
    static Action[] s_starts = [];
    static Action[][] s_parts = [];
    static int s_modules;

    /// <summary>Called after each phase, for measures.</summary>
    public static Action<Phase>? Ran { get; set; }

    public static void Gather()
    {
        if (s_modules == Modules.All.Length) return;
        s_modules = Modules.All.Length;
        var byPhase = Modules.Marked<FramePartAttribute>()
            .OrderBy(p => p.Mark.Order)
            .ToLookup(p => p.Mark.Phase, p => p.Method.CreateDelegate<Action>());
        s_starts = [.. Modules.Marked<GameStartAttribute>().Select(p => p.Method.CreateDelegate<Action>())];
        s_parts = [.. Enum.GetValues<Phase>().Select(phase => byPhase[phase].ToArray())];
    }

    public static void RunStarts() => Run(s_starts);

    public static void Run(Phase phase)
    {
        Run(s_parts[(int)phase]);
        Ran?.Invoke(phase);
    }

    static void Run(Action[] parts)
    {
        foreach (var part in parts)
        {
            try { part(); }
            catch (Exception e) { Log.Exception(e, part.Method.DeclaringType!.Name); }
        }
    }
}
