using System;
using Engine;
using Reel;

namespace Tests.client.cutscene;

/// <summary>A cutscene of ten seconds with one actor, whose clips start after one second. Flipped, it mirrors x.</summary>
sealed class ClipStage : IDisposable
{
    public const float Start = 1;

    readonly TestGame _game;
    readonly Transform _group;

    public ClipStage(Func<GameOptions, GameOptions>? options = null)
    {
        _game = new(options);
        Cutscene = new SceneObject("cutscene").Add<Cutscene>();
        Cutscene.length = 10;
        _group = AddGroup("self", Actor);
    }

    public TestGame Game => _game;
    public Cutscene Cutscene { get; }
    public SceneObject Actor { get; } = new("hero");
    public Transform Body => Actor.Transform;

    public Transform AddGroup(string name, SceneObject actor)
    {
        var group = Below(Cutscene.groupsRoot, name).Add<ActorGroup>();
        group.actor = actor;
        return group.Transform;
    }

    /// <summary>Adds the director group with the cutscene's sections.</summary>
    public void AddSections(params Section[] sections)
    {
        Below(Cutscene.groupsRoot, "Director").Add<DirectorGroup>().sections.AddRange(sections);
        Cutscene.Validate();
    }

    /// <summary>Puts a clip on a track of its own.</summary>
    public T Add<T>(Action<T>? set = null) where T : ActionClip, new() => Add<ActorActionTrack, T>(set);

    public TClip Add<TTrack, TClip>(Action<TClip>? set = null) where TTrack : CutsceneTrack, new() where TClip : ActionClip, new()
    {
        var track = Below(_group, typeof(TClip).Name).Add<TTrack>();
        track.flip = Vector3.Right;
        var clip = track.Object.Add<TClip>();
        clip.startTime = Start;
        set?.Invoke(clip);
        Cutscene.Validate();
        return clip;
    }

    /// <summary>Moves the time to that many seconds after the clips' start.</summary>
    public void At(float seconds) => Cutscene.Sample(Start + seconds);

    public static SceneObject Below(Transform parent, string name, Vector3 place = default)
    {
        var child = new SceneObject(name);
        child.Transform.SetParent(parent, keepWorld: false);
        child.Transform.LocalPosition = place;
        return child;
    }

    public void Dispose() => _game.Dispose();
}
