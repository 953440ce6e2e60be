/*
 * Starts and stops routines and delayed calls on actors and checks when they go on and end. Each
 * gets a record, Endless or Delayed, which its body updates and the checks read. Possible reasons
 * for an end set MayEnd, and compelling ones also set MustEnd. The finally block of Turns asks for
 * the first, while a resumed or still running routine must not have the second. CheckWaitsOfFrame
 * looks after each frame for anything overdue.
 */
using System.Collections;
using System.Collections.Generic;
using Engine;

namespace Tests.engine.objects;

// Routines and delayed calls.
sealed partial class RandomRun
{
    /// <summary>A routine that never ends by itself.</summary>
    sealed class Endless(Actor owner)
    {
        public readonly Actor Owner = owner;
        public Routine? Routine;
        public int FinallyBlocks;

        /// <summary>Whether something has happened that can stop the routine, and whether it has to.</summary>
        public bool MayEnd, MustEnd;

        /// <summary>The routine must be resumed by the end of this frame.</summary>
        public int DueFrame = int.MaxValue;
    }

    sealed class Delayed(Actor owner, float seconds)
    {
        public readonly Actor Owner = owner;
        public readonly int Frame = Time.Frame;
        public readonly double Due = Time.ExactNow + seconds;
        public int Calls;

        /// <summary>
        /// A delay of 0 is not due in the frame of the request, because the frame number must have
        /// grown as well.
        /// </summary>
        public bool IsDue => Time.Frame > Frame && Time.HasCome(Due);
    }

    readonly List<Endless> _routines = [];
    readonly List<Delayed> _delayed = [];

    void StartRoutine(Actor actor)
    {
        if (!actor.Object.ActiveInScene || _targets.Contains(actor)) return;
        Trace($"run a routine on {NameOf(actor)}");
        var endless = new Endless(actor);
        // Listed before the body can run, so that a deactivation caused by its first turn finds
        // the record and marks it.
        _routines.Add(endless);
        endless.Routine = actor.Run(Turns(endless));
    }

    IEnumerator Turns(Endless endless)
    {
        var actor = endless.Owner;
        try
        {
            while (true)
            {
                Disturb(actor, Seldom * 3);
                var wait = Pick<object?>([null, null, new Seconds(0.05f), Wait.Physics, Wait.FrameEnd]);
                // After a null in frame 7 the routine is due in frame 8. The other waits get no
                // frame to be checked against.
                endless.DueFrame = wait is null ? Time.Frame + 1 : int.MaxValue;
                yield return wait;
                Expect(actor && actor.Object.ActiveInScene && !endless.MustEnd, actor, "a routine goes on only until it is ended");
                if (wait is null) Expect(Time.Frame == endless.DueFrame, actor, "a routine that yields null goes on in the next frame");
            }
        }
        finally
        {
            Trace($"  routine of {NameOf(actor)} ends");
            // Sets MayEnd if the owner has died, become inactive or been marked for destruction
            // since the last look.
            Observe();
            Expect(endless.MayEnd, actor, "a routine ends only for a reason");
            endless.FinallyBlocks++;
            Disturb(actor, _unrest);
        }
    }

    void StopRoutines(Actor actor)
    {
        Trace($"stop the routines of {NameOf(actor)}");
        // Marked before StopAll, because a finally block that runs inside that call already checks
        // MayEnd.
        ExpectRoutinesToEnd(actor);
        actor.StopAll();
    }

    void ExpectRoutinesToEnd(Actor actor)
    {
        foreach (var endless in _routines)
            if (endless.Owner == actor) endless.MayEnd = endless.MustEnd = true;
    }

    void CallLater(Actor actor)
    {
        var seconds = Pick([0, 0.05f]);
        Trace($"call {NameOf(actor)} after {seconds}");
        var delayed = new Delayed(actor, seconds);
        _delayed.Add(delayed);
        actor.CallLater(Call, seconds);

        void Call()
        {
            delayed.Calls++;
            Expect(actor && delayed.IsDue && delayed.Calls == 1, actor, "a delayed call comes once, when it is due, to a living component");
            Disturb(actor, _unrest);
        }
    }

    void ObserveRoutines()
    {
        // Sets MayEnd alone, since a target of a deferred destruction can live on for a while with
        // its routines.
        foreach (var endless in _routines)
            if (!endless.Owner || !endless.Owner.Object.ActiveInScene || _targets.Contains(endless.Owner)) endless.MayEnd = true;
    }

    void CheckRoutines()
    {
        foreach (var endless in _routines)
        {
            var actor = endless.Owner;
            var runs = endless.Routine!.IsRunning;
            if (runs) Expect(actor && actor.Object.ActiveInScene && !endless.MustEnd, actor, "its routines end with it or its activity");
            Expect(endless.FinallyBlocks == (runs ? 0 : 1), actor, "a routine's finally block runs once, when it ends");
        }
    }

    void CheckWaitsOfFrame()
    {
        // A routine that was due in frame 8 and has gone on has a later DueFrame by the end of
        // that frame; one still at 8 was missed.
        foreach (var endless in _routines)
            if (endless.Routine!.IsRunning) Expect(endless.DueFrame > Time.Frame, endless.Owner, "a routine goes on when it is due");
        // Only a destroyed owner excuses a missing call; an inactive or disabled one does not.
        foreach (var delayed in _delayed)
            if (delayed.Owner && delayed.IsDue) Expect(delayed.Calls == 1, delayed.Owner, "a delayed call comes when it is due");
    }
}
