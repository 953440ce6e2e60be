using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.Scenes;
using Reel;
using Reel.ActionClips;
using Xunit;

namespace Tests.client.cutscene;

/// <summary>What every clip class must stand, also one that is added later.</summary>
public sealed class ClipClassTests : IDisposable
{
    readonly ClipStage _stage = new();
    readonly SceneObject _target = new("target");
    readonly SceneObject _template = new("template");

    public static TheoryData<Type> Classes =>
        [.. typeof(Cutscene).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(ActionClip)) && !type.IsAbstract).OrderBy(type => type.Name)];

    [Theory]
    [MemberData(nameof(Classes))]
    public void A_clip_leaves_the_game_as_it_was_however_it_is_played(Type type)
    {
        _stage.Actor.Add<Animator>();
        new SceneObject("Camera") { Tag = Camera.MainTag }.Add<Camera>();
        ClipStage.Below(_stage.Cutscene.groupsRoot, "Director").Add<DirectorGroup>().sections.AddRange([new("early", 0), new("late", 5)]);
        var clip = AddClip(type);
        _stage.Cutscene.Validate();
        // The director's overlay and render camera are made on first use.
        _ = DirectorGUI.current;
        DirectorCamera.Enable();
        DirectorCamera.Disable();
        var before = State();

        Check("played", () => _stage.Cutscene.Play(0.5f));
        Check("rewound", () =>
        {
            _stage.Cutscene.Sample(1.5f);
            _stage.Cutscene.Rewind();
        });
        clip.length = 0;
        Check("of length 0", () =>
        {
            _stage.Cutscene.Sample(2);
            _stage.Cutscene.Rewind();
        });
        clip.length = 1;
        Check("outside the played section", () => _stage.Cutscene.PlaySection("late"));
        Check("broken off", () =>
        {
            _stage.Cutscene.PlaySection("early");
            _stage.Game.Step(45);
            SceneObject.DestroyNow(_stage.Cutscene.Object);
        });
        Assert.Empty(_stage.Actor.Get<Animator>()!.Outputs);
        Assert.DoesNotContain(_stage.Game.Log, line => line.Kind == LogKind.Exception);

        void Check(string how, Action play)
        {
            play();
            _stage.Game.Step(400);
            Assert.Equal($"{how}: {before}", $"{how}: {State()}");
            if (_stage.Cutscene) _stage.Cutscene.RewindNoUndo();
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
        foreach (var time in new[] { 1.6f, 5, 1.5f, 0 }) _stage.Cutscene.Sample(time);
        Assert.Equal(1, Time.Scale);
        Assert.DoesNotContain(_stage.Game.Log, line => line.Kind == LogKind.Exception);
    }

    /// <summary>Puts the clip on the kind of track that it needs, and gives it something for each reference.</summary>
    ActionClip AddClip(Type type)
    {
        var group = _stage.Cutscene.groups.Find(group => group is DirectorGroup == type.IsAssignableTo(typeof(DirectorActionClip)));
        var track = ClipStage.Below(group ? group.Transform : _stage.Cutscene.groupsRoot.GetChild(0), "Track");
        track.Add(type == typeof(CameraShot) ? typeof(CameraTrack)
            : type.IsAssignableTo(typeof(PlayAnimatorClip)) ? typeof(AnimatorTrack)
            : typeof(ActorActionTrack));
        var clip = (ActionClip)track.Add(type);
        foreach (var member in SavedType.Of(type).Members)
            if (Example(member.Type) is { } example) member.Set(clip, example);
        (clip.startTime, clip.length) = (1, 1);
        // At the speed 0 it would take minutes.
        if (clip is TimeScaleClip slow) slow.scale = 0.5f;
        return clip;
    }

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
        var isNumber = float.IsFinite((body.Position + body.EulerAngles + body.LocalScale + DirectorCamera.position).LengthSquared);
        var cameras = string.Join(',', SceneObject.FindAll<Camera>().Where(camera => camera.Enabled).Select(camera => camera.Name));
        var objects = SceneManager.ActiveScene.RootObjects.Where(root => !root.Get<Cutscene>()).Sum(root => root.GetAllBelow<Transform>(inactive: true).Length);
        return $"time scale {Time.Scale}, cameras {cameras}, fade {DirectorGUI.fadeColor.a}, objects {objects}, numbers {isNumber}";
    }

    public void Dispose() => _stage.Dispose();
}
