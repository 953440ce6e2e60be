using System;
using System.Collections.Generic;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Calls the steps of the script components, in the order in which they were first enabled.</summary>
static class Steps
{
    interface IStep
    {
        static abstract StepSet Flag { get; }
        static abstract void Call(ScriptComponent c);
    }

    readonly struct Fixed : IStep
    {
        public static StepSet Flag => StepSet.Fixed;
        public static void Call(ScriptComponent c) => c.CallFixed();
    }

    readonly struct Frame : IStep
    {
        public static StepSet Flag => StepSet.Frame;
        public static void Call(ScriptComponent c) => c.CallFrame();
    }

    readonly struct Late : IStep
    {
        public static StepSet Flag => StepSet.Late;
        public static void Call(ScriptComponent c) => c.CallLate();
    }

    readonly struct Gui : IStep
    {
        public static StepSet Flag => StepSet.Gui;
        public static void Call(ScriptComponent c) => Engine.Gui.Call(c);
    }

    /// <summary>Components keep their place while they are switched off; only the destroyed ones are taken out.</summary>
    sealed class Row<TStep> where TStep : struct, IStep
    {
        readonly List<ScriptComponent> _members = [];
        int _gone;

        public void Add(ScriptComponent c)
        {
            if ((c.Overridden & TStep.Flag) != 0) _members.Add(c);
        }

        public void Remove(ScriptComponent c)
        {
            if ((c.Overridden & TStep.Flag) != 0) _gone++;
        }

        /// <summary>Components that are added during the walk get their first step in the next one.</summary>
        public void Walk()
        {
            if (_gone > 0) Tidy();
            // The list is only appended to during the walk, so the span stays valid.
            var members = CollectionsMarshal.AsSpan(_members);
            for (var i = 0; i < members.Length;)
            {
                try
                {
                    for (; i < members.Length; i++)
                    {
                        var c = members[i];
                        if (IsReady(c)) TStep.Call(c);
                    }
                }
                catch (Exception e) { Log.Exception(e, members[i++].Describe()); }
            }
        }

        public void Clear()
        {
            _members.Clear();
            _gone = 0;
        }

        void Tidy()
        {
            _members.RemoveAll(static c => c.State == EngineObject.Life.Destroyed);
            _gone = 0;
        }
    }

    const Component.Stage Working = Component.Stage.On | Component.Stage.Started;

    static readonly Row<Fixed> s_fixed = new();
    static readonly Row<Frame> s_frame = new();
    static readonly Row<Late> s_late = new();
    static readonly Row<Gui> s_gui = new();

    /// <summary>All components that were ever enabled, for the pause, focus and quit steps.</summary>
    static readonly List<ScriptComponent> s_all = [];
    static readonly List<ScriptComponent> s_starting = [];
    static int s_gone;

    public static void Join(ScriptComponent c)
    {
        if (!c.Has(Component.Stage.Started | Component.Stage.Starting))
        {
            c.Reached |= Component.Stage.Starting;
            s_starting.Add(c);
        }
        if (c.Overridden != StepSet.None) return;
        c.Overridden = StepSets.Of(c.GetType());
        s_all.Add(c);
        s_fixed.Add(c);
        s_frame.Add(c);
        s_late.Add(c);
        s_gui.Add(c);
    }

    public static void Leave(ScriptComponent c)
    {
        if (c.Overridden == StepSet.None) return;
        s_gone++;
        s_fixed.Remove(c);
        s_frame.Remove(c);
        s_late.Remove(c);
        s_gui.Remove(c);
    }

    /// <summary>Whether it is active and enabled. Runs its start step first if that is still due.</summary>
    public static bool IsReady(ScriptComponent c) => (c.Reached & Working) == Working || MakeReady(c);

    public static void DrawGui() => s_gui.Walk();

    public static void Pause(bool paused) => Tell(c => c.CallPause(paused));

    public static void Focus(bool focused) => Tell(c => c.CallFocus(focused));

    public static void Quit() => Tell(static c => c.CallQuit());

    public static void Reset()
    {
        s_all.Clear();
        s_starting.Clear();
        s_gone = 0;
        s_fixed.Clear();
        s_frame.Clear();
        s_late.Clear();
        s_gui.Clear();
    }

    [FramePart(Phase.Fixed)]
    static void FixedSteps() => s_fixed.Walk();

    [FramePart(Phase.Frame)]
    static void FrameSteps()
    {
        StartWaiting();
        s_frame.Walk();
    }

    [FramePart(Phase.Late)]
    static void LateSteps()
    {
        s_late.Walk();
        // Only when half are destroyed: they don't pile up, and a single short-lived effect costs nothing here.
        if (s_gone > s_all.Count / 2) TidyAll();
    }

    /// <summary>Runs the start steps that are still due. A disabled component is listed again when it is enabled.</summary>
    static void StartWaiting()
    {
        if (s_starting.Count == 0) return;
        var count = s_starting.Count;
        for (var i = 0; i < count; i++)
        {
            var c = s_starting[i];
            c.Reached &= ~Component.Stage.Starting;
            if (c.IsOn && !c.Has(Component.Stage.Started)) Begin(c);
        }
        s_starting.RemoveRange(0, count);
    }

    static bool MakeReady(ScriptComponent c)
    {
        if (c.IsOn) Begin(c);
        return c.IsOn;
    }

    static void Begin(ScriptComponent c)
    {
        c.Reached |= Component.Stage.Started;
        try { c.CallStart(); }
        catch (Exception e) { Log.Exception(e, c.Describe()); }
    }

    static void TidyAll()
    {
        if (s_gone > 0) s_all.RemoveAll(static c => c.State == EngineObject.Life.Destroyed);
        s_gone = 0;
    }

    static void Tell(Action<ScriptComponent> call)
    {
        TidyAll();
        foreach (var c in s_all.ToArray())
        {
            if (!IsReady(c)) continue;
            try { call(c); }
            catch (Exception e) { Log.Exception(e, c.Describe()); }
        }
    }
}
