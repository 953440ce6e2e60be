/*
 * Times frames in which twelve cutscenes play at once. The constructor adds a main camera, builds
 * and starts the cutscenes through Play, and steps a hundred frames before anything is measured.
 * Play puts a camera shot in a director group and the other clips in an actor group, where Fill
 * makes one track for each kind of clip. Dispose checks that the load was still there at the end.
 */
using System;
using System.Collections.Generic;
using Engine;
using Reel;
using Reel.ActionClips;

namespace Bench.cutscene;

/// <summary>Cutscenes whose clips all play at the same time and never end.</summary>
public sealed class CutsceneMeasures : MeasuredGame
{
    /// <summary>
    /// The three clip counts give 10 + 20 + 69 = 99, and the camera shot makes it 100 for each
    /// cutscene.
    /// </summary>
    const int Cutscenes = 12, AnimatorClips = 10, AnimatedParameters = 20, Moves = 69;
    /// <summary>
    /// In seconds: at 1/30 s a step, a clip would last 30 million frames.
    /// </summary>
    const float Endless = 1e6f;

    readonly List<Cutscene> _playing = [];

    public CutsceneMeasures()
    {
        Modules.Add(typeof(Cutscene).Assembly);
        new SceneObject { Tag = Camera.MainTag }.Add<Camera>();
        for (var i = 0; i < Cutscenes; i++) _playing.Add(Play());
        for (var i = 0; i < 100; i++) Step();
    }

    [Measure("a frame of 12 playing cutscenes with 100 clips each", TargetBytes = 0)]
    public void Step() => Game.Step(1 / 30f);

    public override void Dispose()
    {
        // Has to be asked before the base class disposes of the game. The exception waits until
        // after that, so the game is cleaned up even when the check fails.
        var allPlay = _playing.TrueForAll(cutscene => cutscene.isActive);
        base.Dispose();
        if (!allPlay) throw new InvalidOperationException("A cutscene has ended during the measure");
    }

    static Cutscene Play()
    {
        var cutscene = new SceneObject("cutscene").Add<Cutscene>();
        cutscene.length = Endless;
        var director = Below(cutscene.groupsRoot).Add<DirectorGroup>();
        var shot = Below(director.Transform).Add<CameraTrack>().Object.Add<CameraShot>();
        shot.targetShot = Below(cutscene.Transform).Add<Camera>().Object.Add<ShotCamera>();
        shot.length = Endless;

        var actor = new SceneObject("actor");
        actor.Add<Animator>();
        var group = Below(cutscene.groupsRoot).Add<ActorGroup>();
        group.actor = actor;
        var motion = new AnimationClip { Length = 1, Tracks = [new() { member = "scale", x = Curve.Linear(0, 1, 1, 2) }] };
        // The ten clips share one motion, whereas the lambda for AnimateProperties below makes a
        // new list and curve for each clip.
        Fill<AnimatorTrack, PlayAnimatorClip>(group, AnimatorClips, clip => clip.animationClip = motion);
        Fill<ActorActionTrack, CTranslateOffset>(group, Moves, clip => clip.offsetPosition = Vector3.Right);
        Fill<ActorActionTrack, AnimateProperties>(group, AnimatedParameters, clip => clip.animationData.animatedParameters =
            [new() { declaringTypeName = "Transform", parameterName = "localScale", y = Curve.Linear(0, 1, 1, 2) }]);

        // Comes after all groups, tracks and clips are in place and before Play, so that it sees
        // the finished cutscene.
        cutscene.Validate();
        cutscene.Play();
        return cutscene;
    }

    static void Fill<TTrack, TClip>(CutsceneGroup group, int count, Action<TClip> set)
        where TTrack : CutsceneTrack, new() where TClip : ActionClip, new()
    {
        var track = Below(group.Transform).Add<TTrack>();
        for (var i = 0; i < count; i++)
        {
            // The clips are components of the track's own object, so one object carries them all.
            var clip = track.Object.Add<TClip>();
            clip.length = Endless;
            set(clip);
        }
    }

    static SceneObject Below(Transform parent)
    {
        var child = new SceneObject();
        child.Transform.SetParent(parent);
        return child;
    }
}
