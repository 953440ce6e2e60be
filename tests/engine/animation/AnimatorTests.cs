/*
 * Checks the states, fades, layers and limb goals of an Animator by the places its object reaches.
 * The clips give plain numbers, so a blend can be read from a single coordinate. Calls such as
 * Play and CrossFade take effect with the next Game.Step, and the first step after them shows the
 * new state at time 0; the expected values depend on that. The helper Animator builds a controller
 * whose first clip is the state it starts in.
 */
using Engine;
using Xunit;

namespace Tests.engine.animation;

public class AnimatorTests
{
    const float Tenth = 0.1f;

    static Animator Animator(params AnimationClip[] clips)
    {
        var animator = new SceneObject("hero").Add<Animator>();
        animator.Controller = Clips.Controller(clips);
        return animator;
    }

    [Fact]
    public void The_old_state_stays_current_until_the_fade_ends()
    {
        using var game = new TestGame();
        var animator = Animator(Clips.Resting("idle", 0), Clips.Moving("hit", 10, 10, 0.4f));
        game.Step(seconds: Tenth);
        animator.CrossFade("hit", 0.4f);
        // The first frame of the fade has weight 0, then 0.1 / 0.4 = 0.25 is added in each: 2.5,
        // 5, 7.5. At 10 the fade is over and "hit" becomes current. Its time has run since the
        // fade began, so it is at 0.4 / 0.4 = 1, and it goes on past 1 although the clip doesn't
        // loop.
        Assert.True(animator.GetState().Is("idle"));
        (float Place, string State, float Time)[] frames =
        [
            (0, "idle", 0.1f), (2.5f, "idle", 0.2f), (5, "idle", 0.3f), (7.5f, "idle", 0.4f),
            (10, "hit", 1), (10, "hit", 1.25f),
        ];
        foreach (var (place, state, time) in frames)
        {
            game.Step(seconds: Tenth);
            Assert.Equal(place, animator.Transform.LocalPosition.x, 4);
            Assert.True(animator.GetState().Is(state));
            Assert.Equal(time, animator.GetState().NormalizedTime, 4);
        }
        Assert.Equal((false, 0.4f), (animator.GetState().Loops, animator.GetState().Length));
    }

    [Fact]
    public void Fades_by_share_take_a_part_of_the_current_state_and_can_be_faded_over()
    {
        using var game = new TestGame();
        var animator = Animator(Clips.Moving("long", 0, 0, 2), Clips.Resting("left", -8), Clips.Resting("up", 8));
        game.Step(seconds: Tenth);
        // A share of 0.2 of a state 2 seconds long makes a fade of 0.4 seconds. The three steps
        // give the weights 0, 0.25 and 0.5, so the place is -8 * 0.5 = -4.
        animator.CrossFadeByShare("left", 0.2f);
        game.Step(3, Tenth);
        Assert.Equal(-4, animator.Transform.LocalPosition.x, 4);
        // The first fade goes on beneath the second. In the next step "up" still has weight 0 and
        // "left" has 0.75, hence -6; then "left" is at its full -8 and "up" at half, which gives
        // 0.
        animator.CrossFade("up", 0.2f);
        game.Step(seconds: Tenth);
        Assert.Equal(-6, animator.Transform.LocalPosition.x, 4);
        game.Step(seconds: Tenth);
        Assert.Equal(0, animator.Transform.LocalPosition.x, 4);
        game.Step(seconds: Tenth);
        Assert.True(animator.GetState().Is("up"));
    }

    [Fact]
    public void Play_starts_a_state_anew_and_an_unknown_one_changes_nothing()
    {
        using var game = new TestGame();
        var animator = Animator(Clips.Moving("move", 0, 1));
        game.Step(4, Tenth);
        animator.Play("move");
        // Play waits for the next step, so the time reached by then, 0.3 after four steps, can
        // still be read.
        Assert.Equal(0.3f, animator.GetState().NormalizedTime, 4);
        game.Step(seconds: Tenth);
        Assert.Equal(0, animator.GetState().NormalizedTime);
        animator.Play("fly");
        game.Step(seconds: Tenth);
        // The unknown state neither stops nor rewinds the current one; it only leaves one message,
        // with the names of the object and the state.
        Assert.Equal(0.1f, animator.GetState().NormalizedTime, 4);
        Assert.Single(game.Log, l => l.Text.Contains("hero") && l.Text.Contains("fly"));
        animator.Speed = 0;
        game.Step(seconds: Tenth);
        Assert.Equal(0.1f, animator.GetState().NormalizedTime, 4);
    }

    [Fact]
    public void Switching_the_object_off_takes_it_back_to_its_first_state()
    {
        using var game = new TestGame();
        var animator = Animator(Clips.Resting("idle", 1), Clips.Resting("dead", 2));
        animator.Play("dead");
        game.Step();
        Assert.True(animator.GetState().Is("dead"));
        // Nothing is stepped in between: switching off and on within one frame is enough to forget
        // "dead".
        animator.Object.SetActive(false);
        animator.Object.SetActive(true);
        game.Step();
        Assert.True(animator.GetState().Is("idle"));
    }

    [Fact]
    public void Layers_cover_those_before_them_by_their_weight()
    {
        using var game = new TestGame();
        var animator = Animator(Clips.Resting("idle", 0));
        var wave = new AnimatorState { name = "wave", clip = Clips.Resting("wave", 8) };
        // The second layer covers the 0 of the first with 8 at half weight, which gives 4.
        // SetLayerWeight then replaces the controller's weight: 8 * 0.25 = 2.
        animator.Controller!.layers = [animator.Controller.layers[0], new() { weight = 0.5f, states = [wave] }];
        game.Step();
        Assert.Equal(4, animator.Transform.LocalPosition.x);
        animator.SetLayerWeight(1, 0.25f);
        game.Step();
        Assert.Equal(2, animator.Transform.LocalPosition.x, 4);
        Assert.True(animator.GetState(1).Is("wave"));
    }

    [Fact]
    public void What_only_one_state_moves_goes_back_when_another_is_played()
    {
        using var game = new TestGame();
        var animator = Animator(Clips.Resting("big", 3, member: "scale"), Clips.Resting("idle", 5));
        game.Step();
        Assert.Equal(3, animator.Transform.LocalScale.x);
        animator.Play("idle");
        game.Step();
        // "idle" has no track for the scale, so it must return to the 1 it had before "big" was
        // played and not stay at 3.
        Assert.Equal((1, 5), (animator.Transform.LocalScale.x, animator.Transform.LocalPosition.x));
    }

    /// <summary>
    /// The hand rests at (0, 2, 0) and reaches 2 from the shoulder. Half the weight takes it half
    /// the way; a goal 5 away is only approached, up to z = -2. A goal in the shoulder itself gives
    /// no direction, so the hand stays. With weight 0 the goal mustn't be used in the sum at all,
    /// or its NaN would spread to the bones.
    /// </summary>
    public static TheoryData<Vector3, float, Vector3> Goals => new()
    {
        // goal, weight, expected place of the hand
        { new(1, 3, 0), 1, new(1, 3, 0) },
        { new(1, 3, 0), 0.5f, new(0.5f, 2.5f, 0) },
        { new(0, 4, -5), 1, new(0, 4, -2) },
        { new(0, 4, 0), 1, new(0, 2, 0) },
        { new(float.NaN, 0, 0), 0, new(0, 2, 0) },
    };

    /// <summary>An arm of two bones of length 1 hangs from a shoulder at height 4.</summary>
    [Theory, MemberData(nameof(Goals))]
    public void A_limb_bends_towards_its_goal(Vector3 goal, float weight, Vector3 reached)
    {
        using var game = new TestGame();
        foreach (var mirror in new[] { 1, -1 })
        {
            var animator = new SceneObject().Add<Animator>();
            // Mirroring turns the handedness of the bones round. All of them lie at x = 0, so the
            // expected places are the same for both.
            animator.Transform.LocalScale = new(mirror, 1, 1);
            var shoulder = Below(animator.Transform, new(0, 4, 0));
            var elbow = Below(shoulder, Vector3.Down);
            var hand = animator.LeftHand = Below(elbow, Vector3.Down);
            animator.SetGoal(Limb.LeftHand, new(goal, Quaternion.Euler(0, 90, 0), weight));

            // Several steps show that the bend is worked out from the resting pose each time and
            // doesn't add up.
            game.Step(3);
            Assert.True(Vector3.Distance(reached, hand.Position) < 1e-3f, $"{mirror}: expected {reached}, found {hand.Position}");
            Assert.Equal(90 * weight, hand.EulerAngles.y, 0.01f);
            // The elbow points backwards.
            Assert.True(elbow.Position.z < 1e-4f, $"{mirror}: {elbow.Position}");

            // The default goal has weight 0, so the limb must return exactly to its rest.
            animator.SetGoal(Limb.LeftHand, default);
            game.Step();
            Assert.Equal(new Vector3(0, 2, 0), hand.Position);
        }

        static Transform Below(Transform parent, Vector3 place)
        {
            var bone = new SceneObject().Transform;
            bone.SetParent(parent, keepWorld: false);
            bone.LocalPosition = place;
            return bone;
        }
    }
}
