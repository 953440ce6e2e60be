using System;
using System.Collections.Generic;
using System.Linq;
using Engine;

namespace Reel;

/// <summary>
/// A timeline of groups, tracks and clips, which are below its object. <see cref="Play()"/> moves the time, and each sample calls the clips
/// that it has reached or left, or that it is in.
/// </summary>
public sealed partial class Cutscene : ScriptComponent, IDirector
{
    public enum UpdateMode { Normal, AnimatePhysics, UnscaledTime }

    public enum StopMode { Skip, Rewind, Hold, SkipRewindNoUndo }

    public enum PlayingDirection { Forwards, Backwards }

    /// <summary>More than the rounding error of times that are sums of frames, each a thirtieth of a second.</summary>
    internal const float TimeTolerance = 1e-5f;

    const string GroupsRootName = "__GroupsRoot__";
    const float ShortestLength = 0.1f;

    sealed class Shared
    {
        public Action<Cutscene>? Started, Stopped;
        public readonly Dictionary<string, Cutscene> allSceneCutscenes = [];
    }

    static Shared s_shared = new();

    /// <summary>Called when the time passes a section of the director group.</summary>
    public Action<Section>? OnSectionReached;

    /// <summary>Called when a play stops. It stays for later plays until one sets its own.</summary>
    public Action? OnStop;

    [NotSaved] public CutsceneTags? cutsceneTags;
    [NotSaved] public CutsceneReferObjects? cutsceneRefObjects;

    [Saved("updateMode")] UpdateMode _updateMode;
    [Saved("defaultWrapMode")] WrapMode _defaultWrapMode;
    [Saved("defaultStopMode")] StopMode _defaultStopMode;
    [Saved("playbackSpeed")] float _playbackSpeed = 1;
    [Saved("explicitActiveLayers")] bool _explicitActiveLayers;
    [Saved("activeLayers")] LayerMask _activeLayers = new(-1);
    [Saved("length")] float _length = 20;
    [Saved("viewTimeMin")] float _viewTimeMin;
    [Saved("viewTimeMax")] float _viewTimeMax = 21;

    float _currentTime, _playTimeStart, _playTimeEnd;
    Transform? _groupsRoot;
    IDirectable[] _directables = [];

    static Cutscene() => Game.Ended += static () => s_shared = new();

    /// <summary>Called when any cutscene begins to play.</summary>
    public static Action<Cutscene>? OnCutsceneStarted { get => s_shared.Started; set => s_shared.Started = value; }

    /// <summary>Called when any cutscene stops.</summary>
    public static Action<Cutscene>? OnCutsceneStopped { get => s_shared.Stopped; set => s_shared.Stopped = value; }

    /// <summary>Every cutscene by its object's name; of two with one name the later.</summary>
    public static IReadOnlyDictionary<string, Cutscene> allSceneCutscenes => s_shared.allSceneCutscenes;

    public SceneObject context => Object;

    /// <summary>In the order of the object tree. A play goes through them in reverse.</summary>
    public List<CutsceneGroup> groups { get; private set; } = [];

    /// <summary>Every group, track and clip, in the order in which a play goes through them.</summary>
    public IReadOnlyList<IDirectable> directables => _directables;

    public DirectorGroup? directorGroup => groups.Find(static group => group is DirectorGroup) as DirectorGroup;

    /// <summary>The parent object of the groups; made when there is none.</summary>
    public Transform groupsRoot
    {
        get
        {
            if (!_groupsRoot) _groupsRoot = Transform.Find(GroupsRootName);
            if (!_groupsRoot) _groupsRoot = new SceneObject(GroupsRootName).Transform;
            return _groupsRoot;
        }
    }

    public UpdateMode updateMode { get => _updateMode; set => _updateMode = value; }
    public WrapMode defaultWrapMode { get => _defaultWrapMode; set => _defaultWrapMode = value; }
    public StopMode defaultStopMode { get => _defaultStopMode; set => _defaultStopMode = value; }
    public bool explicitActiveLayers { get => _explicitActiveLayers; set => _explicitActiveLayers = value; }
    public LayerMask activeLayers { get => _activeLayers; set => _activeLayers = value; }
    public float viewTimeMin { get => _viewTimeMin; set => _viewTimeMin = value; }
    public float viewTimeMax { get => _viewTimeMax; set => _viewTimeMax = value; }

    /// <summary>At least 0.1 s.</summary>
    public float length
    {
        get => _length;
        set
        {
            if (IsNumber(value, "length")) _length = Math.Max(value, ShortestLength);
        }
    }

    /// <summary>Setting it doesn't sample.</summary>
    public float currentTime
    {
        get => _currentTime;
        set
        {
            if (IsNumber(value, "time")) _currentTime = Maths.Clamp(value, 0, length);
        }
    }

    public float playTimeStart { get => _playTimeStart; set => _playTimeStart = Maths.Clamp(value, 0, playTimeEnd); }
    public float playTimeEnd { get => _playTimeEnd; set => _playTimeEnd = Maths.Clamp(value, playTimeStart, length); }

    public float playbackSpeed
    {
        get => _playbackSpeed;
        set
        {
            if (IsNumber(value, "playback speed")) _playbackSpeed = value;
        }
    }

    /// <summary>The time of the last sample.</summary>
    public float previousTime { get; private set; }

    public bool isActive { get; private set; }
    public bool isPaused { get; private set; }

    /// <summary>Only an editor samples a frame again.</summary>
    public bool isReSampleFrame => false;

    public bool isFlip { get; private set; }
    public PlayingDirection playingDirection { get; private set; }
    public WrapMode playingWrapMode { get; private set; }

    /// <summary>The section of the last <see cref="PlaySection(Section, WrapMode, Action)"/>. Later plays are held to it too.</summary>
    public Section? playingSection { get; private set; }

    /// <summary>The seconds of the timeline that are still to be played.</summary>
    public float remainingTime => IsRising ? playTimeEnd - currentTime : currentTime - playTimeStart;

    /// <summary>Sets whether clips that are entered from now on are mirrored.</summary>
    public void SetFlip(bool flip) => isFlip = flip;

    /// <summary>Sets the actor of the group of that name, ignoring case. Only at the time 0.</summary>
    public void SetGroupActorOfName(string groupName, SceneObject? newActor)
    {
        if (currentTime > 0)
        {
            ReelLogger.LogError("Setting a Group Actor is only allowed when the Cutscene is not active and is rewinded", this);
            return;
        }
        var group = groups.Find(group => group is ActorGroup && group.name.Equals(groupName, StringComparison.OrdinalIgnoreCase));
        if (group) group.actor = newActor;
        else ReelLogger.LogError($"Actor Group with name '{groupName}' doesn't exist in cutscene", this);
    }

    public IEnumerable<SceneObject> GetAffectedActors() => groups.OfType<ActorGroup>().Select(group => group.actor).OfType<SceneObject>();

    /// <summary>Does nothing.</summary>
    public void SendGlobalMessage(string message, object? value) { }

    protected override void CreateStep()
    {
        Validate();
        s_shared.allSceneCutscenes[Name] = this;
    }

    protected override void DisableStep() => Abandon();

    protected override void DestroyStep()
    {
        foreach (var (name, cutscene) in s_shared.allSceneCutscenes)
        {
            if (!ReferenceEquals(cutscene, this)) continue;
            s_shared.allSceneCutscenes.Remove(name);
            break;
        }
    }

    void SectionReached(Section section) => OnSectionReached?.Invoke(section);

    bool IsNumber(float value, string what)
    {
        if (float.IsFinite(value)) return true;
        ReelLogger.LogError($"The {what} {value} is refused: it is no number", this);
        return false;
    }
}
