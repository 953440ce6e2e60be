using System.Collections;
using System.Collections.Generic;

namespace Engine;

/// <summary>All running routines, resumed in the order in which they were started.</summary>
static class Routines
{
    static readonly List<Routine> s_all = [];
    static int s_ended;
    static int s_physicsPass, s_frameEndPass;

    /// <summary>The <see cref="Routine.Number"/> of the one started last.</summary>
    public static long LastNumber { get; private set; }

    public static Routine Start(ScriptComponent owner, IEnumerator steps)
    {
        if (!CanRun(owner))
        {
            Log.Error($"{owner.Describe()} can't run a routine: it is being destroyed, or its object is not active in a scene");
            return new Routine(owner);
        }
        var routine = new Routine(owner, steps) { Next = owner.FirstRoutine, Number = ++LastNumber };
        owner.FirstRoutine = routine;
        s_all.Add(routine);
        routine.Resume();
        return routine;
    }

    /// <summary>Whether the component may have running routines.</summary>
    public static bool CanRun(ScriptComponent owner) =>
        owner.State == EngineObject.Life.Alive && owner.Owner.ActiveInSceneField && !owner.Has(Component.Stage.Leaving);

    /// <summary>
    /// Stops the owner's routines whose <see cref="Routine.Number"/> is at most <paramref name="upTo"/>. All are stopped before the
    /// first finally block runs, so that none resumes because another one that it waits for has ended.
    /// </summary>
    public static void StopAll(ScriptComponent owner, long upTo = long.MaxValue)
    {
        // The owner's list begins with the newest.
        ref var link = ref owner.FirstRoutine;
        while (link is not null && link.Number > upTo) link = ref link.Next;
        var first = link;
        link = null;
        for (var routine = first; routine is not null; routine = routine.Next)
        {
            routine.Halt();
            s_ended++;
        }
        for (var routine = first; routine is not null; routine = routine.Next) routine.Close();
    }

    /// <summary>Takes an ended routine from its owner; the common list drops it at its next walk.</summary>
    public static void Forget(Routine routine)
    {
        s_ended++;
        ref var link = ref routine.Owner.FirstRoutine;
        while (link is not null && link != routine) link = ref link.Next;
        if (link is not null) link = routine.Next;
    }

    /// <summary>The number of the pass that resumes a routine which begins to wait now.</summary>
    public static int NextPass(Routine.Waiting wait) => (wait == Routine.Waiting.Physics ? s_physicsPass : s_frameEndPass) + 1;

    public static void Reset()
    {
        s_all.Clear();
        s_ended = s_physicsPass = s_frameEndPass = 0;
        LastNumber = 0;
    }

    [FramePart(Phase.Routines, -100)]
    static void AfterFrameSteps()
    {
        if (s_ended > 0)
        {
            s_all.RemoveAll(static r => !r.IsRunning);
            s_ended = 0;
        }
        var count = s_all.Count;
        for (var i = 0; i < count; i++)
        {
            var routine = s_all[i];
            if (routine.IsRunning && routine.IsDue()) routine.Resume();
        }
    }

    [FramePart(Phase.Physics, 100)]
    static void AfterPhysics() => Pass(Routine.Waiting.Physics, ++s_physicsPass);

    [FramePart(Phase.FrameEnd)]
    static void AtFrameEnd() => Pass(Routine.Waiting.FrameEnd, ++s_frameEndPass);

    static void Pass(Routine.Waiting wait, int pass)
    {
        var count = s_all.Count;
        for (var i = 0; i < count; i++)
        {
            var routine = s_all[i];
            if (routine.IsRunning && routine.Place == wait && routine.DueFrame <= pass) routine.Resume();
        }
    }
}
