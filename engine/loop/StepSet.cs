/*
 * Finds by reflection which repeated steps a component class has and caches the answer per type,
 * so that Steps lists a component only in the rows it needs.
 */
using System;
using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

/// <summary>Which of the repeated steps a script component's class overrides.</summary>
[Flags]
enum StepSet : byte { None = 0, Known = 1, Fixed = 2, Frame = 4, Late = 8, Gui = 16 }

static class StepSets
{
    static readonly ConcurrentDictionary<Type, StepSet> s_known = new();

    /// <summary>
    /// Known is in every result, so a class without any step still differs from None, which Steps
    /// takes for not yet joined.
    /// </summary>
    public static StepSet Of(Type type) => s_known.GetOrAdd(type, static t =>
        StepSet.Known | Has(t, "FixedStep", StepSet.Fixed) | Has(t, "FrameStep", StepSet.Frame) | Has(t, "LateStep", StepSet.Late)
        | (t.IsAssignableTo(typeof(IGui)) ? StepSet.Gui : StepSet.None));

    static StepSet Has(Type type, string name, StepSet flag)
    {
        var method = type.GetMethod(name, BindingFlags.Instance | BindingFlags.NonPublic, Type.EmptyTypes)!;
        // An override inherited from a class in between counts too, as its declaring type isn't
        // ScriptComponent.
        return method.DeclaringType == typeof(ScriptComponent) ? StepSet.None : flag;
    }
}
