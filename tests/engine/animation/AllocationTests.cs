/*
 * Measures that animators, clip players and hand-driven graphs allocate no memory while they play.
 * The test first sets up one case of each kind, then Allocated steps them together and compares
 * the thread's allocation counter.
 */
using System;
using Engine;
using Xunit;

namespace Tests.engine.animation;

public class AllocationTests
{
    [Fact]
    public void Playing_allocates_nothing()
    {
        using var game = new TestGame();
        var animator = new SceneObject().Add<Animator>();
        animator.Controller = Clips.Controller(Clips.Moving("run", 0, 1, loops: true), Clips.Resting("idle", 1));
        // The fade lasts far longer than the test, so both states are blended in every measured
        // frame.
        animator.CrossFade("idle", 1e6f);
        var player = new SceneObject().Add<ClipPlayer>();
        new SceneObject("Lid").Transform.SetParent(player.Transform);
        player.Add(Clips.Moving("blink", 0, 1.5f, loops: true, path: "Lid", member: "active"), "blink");
        player.Play("blink");
        var graph = new PlayableGraph("hand", byHand: true);
        graph.AddOutput("Animation", animator).Source = graph.AddClip(Clips.Moving("turn", 0, 180, loops: true, member: "rotation"));
        // A clip that serves two animators looks for its missing component in every frame.
        var lacking = graph.AddClip(Clips.Moving("glow", 0, 1, loops: true, member: "Light.range"));
        graph.AddOutput("First", new SceneObject().Add<Animator>()).Source = lacking;
        graph.AddOutput("Second", new SceneObject().Add<Animator>()).Source = lacking;
        Assert.Equal(0, Allocated(frames: 200));

        long Allocated(int frames)
        {
            long before = 0;
            // The frames below 0 are for warming up: what is allocated once, at first use, falls
            // before the reading at 0. Only the 200 after it count.
            for (var i = -frames; i < frames; i++)
            {
                if (i == 0) before = GC.GetAllocatedBytesForCurrentThread();
                // The graph is driven by hand, so Game.Step alone would leave it out.
                graph.Evaluate(TestGame.Frame);
                Game.Step(TestGame.Frame);
            }
            return GC.GetAllocatedBytesForCurrentThread() - before;
        }
    }
}
