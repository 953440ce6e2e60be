using System;
using System.Collections;
using System.Collections.Generic;
using Engine;

namespace Scripting;

/// <summary>Runs the scripts' coroutines as routines of a component, until they or their state end.</summary>
public sealed class LuaRoutines
{
    readonly ScriptComponent _owner;
    readonly HashSet<Steps> _running = [];

    LuaRoutines(ScriptComponent owner) => _owner = owner;

    /// <summary>Connects the start script's <c>Routine</c> table to the engine's routines.</summary>
    public static void Register(LuaState state, ScriptComponent owner)
    {
        var routines = new LuaRoutines(owner);
        state.Ended += routines.StopAll;
        using var connect = state.Link.GetFunction("ConnectRoutines")!;
        connect.Call([state.NewFunction(routines.Start), state.NewFunction(Stop), Wait.FrameEnd, Wait.Physics]);
    }

    int Start(LuaStack stack)
    {
        var steps = new Steps(this, stack.Get<LuaFunction>(1));
        var routine = _owner.Run(steps);
        steps.Routine = routine;
        if (!stack.State.IsOpen) routine.Stop();
        if (routine.IsRunning) _running.Add(steps);
        stack.Push(routine);
        return 1;
    }

    static int Stop(LuaStack stack)
    {
        stack.Get<Routine?>(1)?.Stop();
        return 0;
    }

    void StopAll()
    {
        foreach (var steps in new List<Steps>(_running)) steps.Routine.Stop();
    }

    /// <param name="resume">
    /// Runs the coroutine to its next yield. Returns true and the yielded value, or false and, after an error, its text.
    /// </param>
    sealed class Steps(LuaRoutines routines, LuaFunction resume) : IEnumerator, IDisposable
    {
        readonly Seconds _seconds = new(0);

        public Routine Routine = null!;

        public object? Current { get; private set; }

        public bool MoveNext()
        {
            if (resume != null && Resume()) return true;
            // The engine disposes only the routines that it stops early.
            Dispose();
            return false;
        }

        public void Reset() => throw new NotSupportedException();

        public void Dispose()
        {
            routines._running.Remove(this);
            resume.Dispose();
        }

        bool Resume()
        {
            using var visit = resume.Visit();
            if (!visit.Call(results: 2)) return false;
            if (visit.Result<bool>())
            {
                Current = Awaited(visit.Stack);
                return true;
            }
            // Logged, not thrown: the engine would also end the routines that wait for this one.
            if (visit.Result<string?>(1) is { } text && resume.State.ErrorFrom(text) is { } error) Log.Exception(error, "Routine");
            return false;
        }

        object? Awaited(LuaStack stack)
        {
            if (stack.TypeAt(-1) != LuaType.Number) return stack.State.Objects.At(stack, -1);
            _seconds.Value = stack.Get<float>(-1);
            return _seconds;
        }
    }
}
