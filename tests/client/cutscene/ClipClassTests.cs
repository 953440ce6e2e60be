/*
 * Runs the same checks on the clip classes that reflection finds, so a new class is covered
 * without a test of its own. AddClip builds a clip on a fitting track and fills its references
 * from Example. One test plays it in several ways and compares State and Objects with what they
 * were before. The other destroys the actor in the middle of the clip and then moves the time on
 * and back.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.Scenes;
using Reel;
using Reel.ActionClips;
using Xunit;

namespace Tests.client.cutscene;

/// <summary>Tests that every clip class must pass, found by reflection.</summary>
public sealed class ClipClassTests : IDisposable
{
    readonly ClipStage _stage = new();
    readonly SceneObject _target = new("target");
    readonly SceneObject _template = new("template");

    /// <summary>
    /// Abstract classes can't be added to an object and are left out. Sorting by name keeps the
    /// order of the cases steady.
    /// </summary>
    public static TheoryData<Type> Classes =>
    [
        .. from type in typeof(Cutscene).Assembly.GetTypes()
           where type.IsSubclassOf(typeof(ActionClip)) && !type.IsAbstract
           orderby type.Name
           select type,
    ];

    [Theory]
    [MemberData(nameof(Classes))]
    public void A_clip_leaves_the_game_as_it_was_however_it_is_played(Type type)
    {
        // The animator, the main camera and the sections have to exist before the clip is tried,
        // so that they belong to the state compared with later.
        _stage.Actor.Add<Animator>();
        new SceneObject("Camera") { Tag = Camera.MainTag }.Add<Camera>();
        _stage.AddSections(new("early", 0), new("late", 5));
        var clip = AddClip(type);
        _stage.Cutscene.Validate();
        // Some objects, such as the director's cameras, are made on first use and stay.
        Rewind();
        var (state, objects) = (State(), Objects());

        Check("played", () => _stage.Cutscene.Play());
        Check("rewound", Rewind);
        clip.length = 0;
        Check("of length 0", () => _stage.Cutscene.Play());
        clip.length = 1;
        Check("outside the played section", () => _stage.Cutscene.PlaySection("late"));
        // Has to be the last check, because the cutscene is gone after it.
        Check("broken off", () =>
        {
            _stage.Cutscene.PlaySection("early");
            _stage.Game.Step(45);
            SceneObject.DestroyNow(_stage.Cutscene.Object);
        });
        // A clip that connected its own output to the animator must have taken it away, even
        // though its cutscene was destroyed.
        Assert.Empty(_stage.Actor.Get<Animator>()!.Outputs);
        // Exceptions that the game catches would only show in its log, so the log is searched for
        // them.
        Assert.DoesNotContain(_stage.Game.Log, line => line.Kind == LogKind.Exception);

        void Rewind()
        {
            _stage.Cutscene.Sample(1.5f);
            _stage.Cutscene.Rewind();
            _stage.Game.Step();
        }

        // The state is compared before the rewind, as a finished play must have put it back by
        // itself, and the objects only after it. The way of playing stands on both sides, so that
        // a failure names it.
        void Check(string how, Action play)
        {
            play();
            _stage.Game.Step(400);
            Assert.Equal($"{how}: {state}", $"{how}: {State()}");
            // Objects that a clip has attached may stay until the cutscene is rewound.
            if (_stage.Cutscene) _stage.Cutscene.Rewind();
            _stage.Game.Step();
            Assert.Equal($"{how}: {objects}", $"{how}: {Objects()}");
        }
    }

    [Theory]
    [MemberData(nameof(Classes))]
    public void A_clip_whose_actor_is_destroyed_ends_quietly(Type type)
    {
        _stage.Actor.Add<Animator>();
        AddClip(type);
        _stage.Cutscene.Validate();
        _stage.Cutscene.Sample(1.5f);
        SceneObject.DestroyNow(_stage.Actor);
        // Goes on within the clip, past its end, back into it and before its start, so that
        // leaving and entering happen in both directions without an actor.
        foreach (var time in new[] { 1.6f, 5, 1.5f, 0 }) _stage.Cutscene.Sample(time);
        // A clip that slows the time has to give it back even when its actor is gone.
        Assert.Equal(1, Time.Scale);
        Assert.DoesNotContain(_stage.Game.Log, line => line.Kind == LogKind.Exception);
    }

    /// <summary>Puts the clip on the kind of track that it needs, and gives it something for each reference.</summary>
    ActionClip AddClip(Type type)
    {
        // Looks for a group that is a director's group exactly when the clip is a director's clip.
        // If there is none, the track goes under the first child of the groups' root.
        var group = _stage.Cutscene.groups.Find(group => group is DirectorGroup == type.IsAssignableTo(typeof(DirectorActionClip)));
        var track = ClipStage.Below(group ? group.Transform : _stage.Cutscene.groupsRoot.GetChild(0), "Track");
        track.Add(type == typeof(CameraShot) ? typeof(CameraTrack)
            : type.IsAssignableTo(typeof(PlayAnimatorClip)) ? typeof(AnimatorTrack)
            : typeof(ActorActionTrack));
        var clip = (ActionClip)track.Add(type);
        // Members whose type has no example keep the value that the class gives them.
        foreach (var member in SavedType.Of(type).Members)
            if (Example(member.Type) is { } example) member.Set(clip, example);
        // From 1 to 2, so that 1.5 is the middle and the section "late", at 5, begins after the
        // end.
        clip.startTime = 1;
        clip.length = 1;
        // At a time scale of 0 the play would take minutes.
        if (clip is TimeScaleClip slow) slow.scale = 0.5f;
        return clip;
    }

    /// <summary>
    /// Null means that there is no example for the type. Strings get the name of an object in the
    /// scene, so that clips that search by name find something. A shot is made below the cutscene,
    /// where Objects doesn't count it.
    /// </summary>
    object? Example(Type type) =>
        type == typeof(SceneObject) ? _template
        : type == typeof(Transform) ? _template.Transform
        : type == typeof(ShotCamera) ? ClipStage.Below(_stage.Cutscene.Transform, "Shot").Add<Camera>().Object.Add<ShotCamera>()
        : type == typeof(AnimationClip) ? new AnimationClip { Length = 1 }
        : type == typeof(Curve) ? Curve.Linear(0, 0.5f, 1, 1)
        : type == typeof(Vector3) ? new Vector3(1, 2, 3)
        : type == typeof(string) ? "target"
        : type == typeof(List<AnimatedParameter>)
            ? new List<AnimatedParameter> { new() { declaringTypeName = "Animator", parameterName = "speed", x = Curve.Constant(2) } }
        : null;

    /// <summary>What a cutscene may not leave changed.</summary>
    string State()
    {
        var body = _stage.Body;
        // The vectors are added up so that one test covers them: a NaN or an infinity in any part
        // makes the squared length of the sum not finite. The positions themselves aren't
        // compared.
        var isNumber = float.IsFinite((body.Position + body.EulerAngles + body.LocalScale + DirectorCamera.position).LengthSquared);
        var cameras = string.Join(',', SceneObject.FindAll<Camera>().Where(camera => camera.Enabled).Select(camera => camera.Name));
        var picture = $"cameras {cameras}, fade {DirectorGUI.fadeColor.a}, blur {ScreenBlurContainer.isBlurred}";
        return $"time scale {Time.Scale}, {picture}, numbers {isNumber}";
    }

    /// <summary>The names of all objects outside the cutscene.</summary>
    static string Objects()
    {
        // Leaves out the root that carries the cutscene, with what is below it. Inactive objects
        // are counted, so a hidden copy that was left behind is noticed too.
        var roots = SceneManager.ActiveScene.RootObjects.Where(root => !root.Get<Cutscene>());
        return string.Join(',', roots.SelectMany(root => root.GetAllBelow<Transform>(inactive: true)).Select(transform => transform.Name));
    }

    public void Dispose() => _stage.Dispose();
}
