/*
 * Shows whether ended cutscenes still cost time in each frame. The constructor takes their number,
 * so the same Step is timed with 200 of them and with one. Fifty figures with a looping clip keep
 * moving in both cases and give the frame its regular work. The cutscenes are started together on
 * one shared actor and run out before the measure.
 */
using Engine;
using Reel;
using Reel.ActionClips;

namespace Bench.cutscene;

/// <summary>A scene with moving figures, in which cutscenes were played and still exist.</summary>
public sealed class EndedCutsceneMeasures : MeasuredGame
{
    const int Figures = 50, TracksEach = 10;

    /// <param name="cutscenes">How many were played.</param>
    public EndedCutsceneMeasures(int cutscenes)
    {
        Modules.Add(typeof(Cutscene).Assembly);
        var motion = new AnimationClip { Length = 1, Loops = true, Tracks = [new() { member = "position", x = Curve.Linear(0, 0, 1, 2) }] };
        for (var i = 0; i < Figures; i++)
        {
            var player = new SceneObject().Add<ClipPlayer>();
            player.Add(motion, "move");
            player.Play("move");
        }
        var actor = new SceneObject().Add<Animator>().Object;
        for (var i = 0; i < cutscenes; i++) Play(actor);
        // A hundred steps of 1/30 s are about 3.3 s, well past the cutscenes' length of 1 s. With
        // fewer than 30 steps they would still be playing when the measure starts.
        for (var i = 0; i < 100; i++) Step();
    }

    [Measure("a frame with 200 ended cutscenes, against one with a single one", Size = 200, PeerSize = 1, Target = 1.1, TargetBytes = 0)]
    public void Step() => Game.Step(1 / 30f);

    static void Play(SceneObject actor)
    {
        var cutscene = new SceneObject().Add<Cutscene>();
        cutscene.length = 1;
        var group = Below(cutscene.groupsRoot).Add<ActorGroup>();
        group.actor = actor;
        var animation = Below(group.Transform).Add<AnimatorTrack>().Object.Add<PlayAnimatorClip>();
        animation.animationClip = new AnimationClip { Length = 1 };
        for (var i = 0; i < TracksEach; i++)
        {
            // A new track for each clip, so ten tracks with one clip each stand beside the
            // animator track.
            var clip = Below(group.Transform).Add<ActorActionTrack>().Object.Add<CTranslateOffset>();
            clip.length = 1;
        }
        cutscene.Validate();
        cutscene.Play();
    }

    static SceneObject Below(Transform parent)
    {
        var child = new SceneObject();
        child.Transform.SetParent(parent);
        return child;
    }
}
