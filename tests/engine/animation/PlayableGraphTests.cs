/*
 * Checks how playable graphs mix clips and drive animators. Show builds the usual chain, in which
 * clips feed a mixer and the mixer is the source of an output for one animator. Tests then change
 * weights, inputs or times, advance a frame or evaluate the graph by hand, and read the mixture
 * from x of the animator's position. Resting clips hold one value, so x tells which inputs counted
 * and by how much.
 */
using System;
using Engine;
using Xunit;

namespace Tests.engine.animation;

public class PlayableGraphTests
{
    const float Quarter = 0.25f;

    /// <summary>Plays a mixer of clips, in which the first has all the weight.</summary>
    static MixerPlayable Show(Animator animator, bool byHand, params AnimationClip[] clips)
    {
        var graph = new PlayableGraph("test", byHand);
        var mixer = graph.AddMixer(normalized: true);
        // The weight is worked out before Add raises the input count, so the first clip finds 0
        // inputs and gets weight 1.
        foreach (var clip in clips) mixer.Add(graph.AddClip(clip), mixer.InputCount == 0 ? 1 : 0);
        graph.AddOutput("Animation", animator).Source = mixer;
        graph.Play();
        return mixer;
    }

    [Fact]
    public void Inputs_mix_by_weight_and_the_mixture_has_a_time_of_its_own()
    {
        using var game = new TestGame();
        var animator = new SceneObject().Add<Animator>();
        var mixer = Show(animator, false, Clips.Resting("idle", 0), Clips.Moving("hit", 4, 8, 0.5f));
        // In the second frame the second clip is at 0.25 of its 0.5 seconds, value 6, and half of
        // that is 3. In the fourth it holds its end value 8 while the mixer's time runs on.
        foreach (var (weight, place, time) in new[] { (0f, 0f, 0f), (0.5f, 3f, 0.25f), (1f, 8f, 0.5f), (1f, 8f, 0.75f) })
        {
            mixer.SetWeight(0, 1 - weight);
            mixer.SetWeight(1, weight);
            game.Step(seconds: Quarter);
            Assert.Equal((place, time), (animator.Transform.LocalPosition.x, mixer.Time));
        }
        // Weights 3 and 1 are scaled to a sum of one: (3 * 0 + 1 * 8) / 4 = 2. Speed 0 on the
        // mixer also stops the time of its inputs.
        mixer.SetWeight(0, 3);
        mixer.Speed = 0;
        game.Step(seconds: Quarter);
        Assert.Equal((2, 0.75f, 0.75f), (animator.Transform.LocalPosition.x, mixer.Time, mixer.GetInput(1)!.Time));
        mixer.Graph.Destroy();
        Assert.False(mixer.IsValid);
    }

    [Fact]
    public void Inputs_are_changed_one_by_one()
    {
        using var game = new TestGame();
        var animator = new SceneObject().Add<Animator>();
        var mixer = Show(animator, false, Clips.Resting("a", 4), Clips.Resting("b", 8));
        mixer.GetInput(0)!.Destroy();
        Assert.Null(mixer.GetInput(0));
        // The weight belongs to the slot, not to the clip: whatever is connected to slot 0 next
        // plays at full weight.
        Assert.Equal(1, mixer.GetWeight(0));
        mixer.Connect(0, mixer.GetInput(1)!);
        Assert.Null(mixer.GetInput(1));
        game.Step();
        Assert.Equal(8, animator.Transform.LocalPosition.x);
        Assert.Throws<ArgumentException>(() => mixer.Connect(1, mixer));
        mixer.Disconnect(0);
        mixer.Connect(0, mixer.Graph.AddClip(Clips.Resting("c", 6)));
        game.Step();
        Assert.Equal(6, animator.Transform.LocalPosition.x);
    }

    [Fact]
    public void A_graph_ends_with_its_last_animator_and_one_without_outputs_stays()
    {
        using var game = new TestGame();
        var unused = new PlayableGraph("unused");
        var graph = new PlayableGraph("two");
        Animator[] animators = [new SceneObject().Add<Animator>(), new SceneObject().Add<Animator>()];
        foreach (var animator in animators) graph.AddOutput("Animation", animator);

        foreach (var animator in animators)
        {
            // Holds with both animators and again with one left; only the loss of the second ends
            // the graph.
            Assert.True(graph.IsValid);
            SceneObject.DestroyNow(animator.Object);
            game.Step();
        }
        Assert.False(graph.IsValid);
        Assert.True(unused.IsValid);
    }

    [Fact]
    public void A_graph_driven_by_hand_covers_the_others_while_it_is_evaluated()
    {
        using var game = new TestGame();
        var animator = new SceneObject().Add<Animator>();
        animator.Controller = Clips.Controller(Clips.Resting("state", 100));
        var own = Show(animator, false, Clips.Resting("idle", 2));
        var scene = Show(animator, true, Clips.Resting("base", 50), Clips.Moving("jump", 4, 12));
        // The animator's own graph wins over its controller, which would give 100, and the graph
        // driven by hand adds nothing before it is evaluated.
        game.Step();
        Assert.Equal(2, animator.Transform.LocalPosition.x);

        // Without the base clip, the rest of the weight falls to the character's own graph.
        scene.GetInput(0)!.Destroy();
        scene.SetWeight(1, 0.5f);
        scene.GetInput(1)!.Pause();
        // Paused at 0.25, the jump gives 4 + 0.25 * 8 = 6. Mixed half and half with the idle
        // clip's 2, that makes 4.
        scene.GetInput(1)!.Time = 0.25f;
        scene.Graph.Evaluate();
        Assert.Equal(4, animator.Transform.LocalPosition.x);

        // The same after the character's own graph was replaced.
        own.Graph.Destroy();
        Show(animator, false, Clips.Resting("move", -6));
        scene.SetWeight(1, 1);
        scene.Graph.Evaluate();
        // An evaluation still covers the frame that follows it; the one after that shows the
        // character's own graph again.
        game.Step();
        Assert.Equal(6, animator.Transform.LocalPosition.x);

        game.Step();
        Assert.Equal(-6, animator.Transform.LocalPosition.x);
    }
}
