using System;
using System.Collections;
using System.Collections.Generic;

namespace Engine;

/// <summary>A running routine of a component. Yield it to wait for its end.</summary>
public sealed class Routine
{
    /// <summary>A routine that resumes this often without waiting is taken for an endless loop, and suspended for a frame.</summary>
    public const int MostTurns = 100_000;

    internal enum Waiting : byte { Frame, Seconds, Physics, FrameEnd, Condition, Operation, Routine }

    enum Fate : byte { Running, Ended, Stopped, Failed }

    IEnumerator? _steps;
    Stack<IEnumerator>? _outer;
    object? _awaited;
    List<Routine>? _waiters;
    Fate _fate;
    bool _inside, _complained;

    internal readonly ScriptComponent Owner;
    internal Routine? Next;

    /// <summary>A serial number: a routine that was started later has a higher one.</summary>
    internal long Number;

    internal Waiting Place;
    internal double Due;
    internal int DueFrame;

    internal Routine(ScriptComponent owner, IEnumerator steps)
    {
        Owner = owner;
        _steps = steps;
    }

    internal Routine(ScriptComponent owner)
    {
        Owner = owner;
        _fate = Fate.Stopped;
    }

    public bool IsRunning => _fate == Fate.Running;

    /// <summary>Ends it where it stands; its finally blocks run. One that stops itself goes on to its next yield.</summary>
    public void Stop()
    {
        if (_fate == Fate.Running) End(Fate.Stopped);
    }

    /// <summary>Whether it can go on in <see cref="Phase.Routines"/>.</summary>
    internal bool IsDue() => Place switch
    {
        Waiting.Frame => Time.Frame >= DueFrame,
        Waiting.Seconds => Time.Frame >= DueFrame && Time.HasCome(Due),
        Waiting.Condition => Time.Frame >= DueFrame && !StillWaits(),
        Waiting.Operation => ((AsyncOperation)_awaited!).IsDone,
        _ => false,
    };

    /// <summary>Runs until it yields something that it has to wait for.</summary>
    internal void Resume()
    {
        _awaited = null;
        _inside = true;
        try
        {
            for (var turn = 0; _fate == Fate.Running; turn++)
            {
                if (turn == MostTurns)
                {
                    GiveWay();
                    break;
                }
                var steps = _steps!;
                if (steps.MoveNext())
                {
                    if (_fate == Fate.Running && MustWait(steps.Current)) break;
                }
                else if (!Leave() && _fate == Fate.Running) End(Fate.Ended);
            }
        }
        catch (Exception e)
        {
            Log.Exception(e, Owner.Describe());
            if (_fate == Fate.Running) End(Fate.Failed);
        }
        _inside = false;
        if (_fate != Fate.Running) Finish();
    }

    bool MustWait(object? yielded)
    {
        switch (yielded)
        {
            case null:
                return Until(Waiting.Frame);
            case Seconds seconds:
                Due = Time.ExactNow + seconds.Value;
                return Until(Waiting.Seconds);
            case Wait place:
                Place = ReferenceEquals(place, Wait.Physics) ? Waiting.Physics : Waiting.FrameEnd;
                DueFrame = Routines.NextPass(Place);
                return true;
            case CustomWait condition:
                _awaited = condition;
                return condition.KeepWaiting && Until(Waiting.Condition);
            case IEnumerator inner:
                (_outer ??= new()).Push(_steps!);
                _steps = inner;
                return false;
            case AsyncOperation operation:
                _awaited = operation;
                return !operation.IsDone && Until(Waiting.Operation);
            case Routine other:
                return MustWait(other);
            default:
                return Until(Waiting.Frame);
        }
    }

    bool MustWait(Routine other)
    {
        if (other._fate == Fate.Failed) End(Fate.Failed);
        if (other._fate != Fate.Running) return false;
        if (other == this) throw new InvalidOperationException("A routine can't wait for itself");
        (other._waiters ??= []).Add(this);
        return Until(Waiting.Routine);
    }

    bool Until(Waiting wait)
    {
        Place = wait;
        DueFrame = Time.Frame + 1;
        return true;
    }

    /// <summary>Returns from a nested enumerator to the one that yielded it; false when there is none.</summary>
    bool Leave()
    {
        _steps = _outer is { Count: > 0 } ? _outer.Pop() : null;
        return _steps is not null;
    }

    bool StillWaits()
    {
        try { return ((CustomWait)_awaited!).KeepWaiting; }
        catch (Exception e)
        {
            Log.Exception(e, Owner.Describe());
            End(Fate.Failed);
            return true;
        }
    }

    void GiveWay()
    {
        if (!_complained)
            Log.Error($"{Owner.Describe()}: a routine took {MostTurns} turns without leaving the frame; it goes on in the next one");
        _complained = true;
        Until(Waiting.Frame);
    }

    void End(Fate fate)
    {
        _fate = fate;
        Routines.Forget(this);
        Close();
    }

    internal void Halt() => _fate = Fate.Stopped;

    /// <summary>Finishes a stopped routine. One that is executing at this moment finishes itself at its next yield.</summary>
    internal void Close()
    {
        if (!_inside) Finish();
    }

    /// <summary>Disposes its enumerators, then resumes the routines that wait for it. After a failure they fail too.</summary>
    void Finish()
    {
        while (_steps is { } steps)
        {
            Leave();
            try { (steps as IDisposable)?.Dispose(); }
            catch (Exception e) { Log.Exception(e, Owner.Describe()); }
        }
        if (_waiters is null) return;
        var waiters = _waiters;
        _waiters = null;
        foreach (var waiter in waiters)
        {
            if (!waiter.IsRunning) continue;
            if (_fate == Fate.Failed) waiter.End(Fate.Failed);
            else if (Routines.CanRun(waiter.Owner)) waiter.Resume();
            else waiter.Stop();
        }
    }
}
