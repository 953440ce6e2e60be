/*
 * Times frames in which 2,000 components sit idle, some with a routine or a delayed call that
 * doesn't come due.
 */
using System.Collections;
using Engine;

namespace Bench.engine.loop;

public sealed class IdleMeasures : MeasuredGame
{
    sealed class Waiting : ScriptComponent;

    sealed class Never : CustomWait
    {
        public override bool KeepWaiting => true;
    }

    public IdleMeasures()
    {
        for (int i = 0; i < 2000; i++)
        {
            var waiting = new SceneObject().Add<Waiting>();
            // Even numbers wait for a time, odd ones for a condition that stays unmet. A run adds
            // only about 333 seconds, far below 1e9.
            if (i < 1000)
                waiting.Run(Wait(i % 2 == 0 ? new Seconds(1e9f) : new Never()));
            if (i < 100)
                Tweens.After(waiting.Object, 1e9f, () => { });
        }
    }

    [Measure("10,000 idle frames, much of everything waiting", TargetBytes = 0)]
    public void Frames()
    {
        for (int i = 0; i < 10_000; i++)
            Game.Step(1 / 30f);
    }

    static IEnumerator Wait(object until)
    {
        yield return until;
    }
}
