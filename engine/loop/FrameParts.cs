using System;
using System.Linq;
using System.Reflection;

namespace Engine;

/// <summary>The static methods that make up a frame, gathered once per set of modules.</summary>
static class FrameParts
{
    static Action[][] s_parts = [];
    static int s_modules;

    /// <summary>Told when a phase is over, for measures.</summary>
    public static Action<Phase>? Ran { get; set; }

    public static void Gather()
    {
        if (s_modules == Modules.All.Length) return;
        s_modules = Modules.All.Length;
        var found =
            from type in Modules.All.SelectMany(a => a.GetTypes())
            from method in type.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
            let part = method.GetCustomAttribute<FramePartAttribute>()
            where part is not null
            orderby part.Order, type.FullName + "." + method.Name
            select (part.Phase, Call: method.CreateDelegate<Action>());
        var byPhase = found.ToLookup(p => p.Phase, p => p.Call);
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
