using System;
using System.Linq;

namespace Engine;

/// <summary>The static methods that make up a frame, gathered once per set of modules.</summary>
static class FrameParts
{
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
        s_parts = [.. Enum.GetValues<Phase>().Select(phase => byPhase[phase].ToArray())];
    }

    public static void Run(Phase phase)
    {
        foreach (var part in s_parts[(int)phase])
        {
            try { part(); }
            catch (Exception e) { Log.Exception(e, part.Method.DeclaringType!.Name); }
        }
        Ran?.Invoke(phase);
    }
}
