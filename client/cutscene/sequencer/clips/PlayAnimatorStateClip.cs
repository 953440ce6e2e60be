using Engine;
using KZ;

namespace Reel.ActionClips;

/// <summary>
/// Plays an animation that its actor knows by name, which may be a chain of clips. At the end it forgets the name: each play needs a new
/// one, or a new copy of the cutscene.
/// </summary>
public sealed class PlayAnimatorStateClip : PlayAnimatorClip
{
    public string animationStateName = "";

    /// <summary>The animation that the actor is told to play after the clip, and the seconds for the change to it.</summary>
    public string animationStateExitName = "";

    public float animationCrossTime;

    /// <summary>Whether the clip lasts as long as the whole chain, not only as its first animation.</summary>
    public bool isPlayAllStateAnimation;

    /// <summary>Whether the builder empties the clip when its group has no actor.</summary>
    public bool removePrefabWhenExit = true;

    PlayAnimatorStateQueryInterface? _querier;
    ReelActorEventInterface? _reelProxy;

    public override bool IsMultipleClip => true;
    public override bool isValid => actor && animationStateName != "";
    public override string info => animationStateName;
    public override string name => Name;

    string Description => $"{(actor ? actor.Name : "")}, aniName: {animationStateName}, cutscene: {CutsceneName}";
    string CutsceneName => root?.context.Name ?? "";

    protected override bool OnInitialize()
    {
        _querier = null;
        if (FindQuerier() is { } querier) animationClip = querier.GetClipByNameAndTime(animationStateName, 0);
        else Log.Line($"PlayAnimatorStateClip Graph is null, actor: {Description}");
        _reelProxy = actor ? actor.Get<ReelActorEventInterface>() : null;
        return true;
    }

    protected override void OnEnter()
    {
        wasRotation = null;
        usingIndex = -1;
        clipOffset = 0;
        isAnimationClipDirty = false;
        var wasKnown = EngineObject.Exists(_querier);
        if (!actor || FindQuerier() is not { } querier) return;
        if (!wasKnown) Log.Line($"PlayAnimatorStateClip get success onEnter, actor: {Description}");
        ForgetRequests(actor);
        animationClip = querier.GetClipByNameAndTime(animationStateName, 0);
        if (!animationClip)
        {
            LogMissing(nameof(OnEnter), animationStateName);
            return;
        }
        length = isPlayAllStateAnimation ? querier.GetClipLengthByName(animationStateName) : animationClip.Length;
        base.OnEnter();
        Tell(true, 0);
    }

    protected override void OnUpdate(float time)
    {
        if (FindQuerier() is not { } querier) return;
        var clip = querier.GetClipByNameAndTime(animationStateName, time);
        if (clip != animationClip)
        {
            isAnimationClipDirty = true;
            clipOffset = time;
        }
        animationClip = clip;
        if (!clip) return;
        base.OnUpdate(time);
        Tell(false, time);
        isAnimationClipDirty = false;
    }

    protected override void OnExit()
    {
        if (!_isEnterActionClip) return;
        // Before the actor is told to go on, because it may do so within the call.
        if (parent is AnimatorTrack track) track.Hold(this, untilActorMoves: animationStateExitName != "");
        if (actor && animationStateExitName != "") SendOn(actor);
        animationStateName = animationStateExitName = animationPath = "";
        animationClip = null;
    }

    void SendOn(SceneObject actor)
    {
        if (FindQuerier()?.GetClipByNameAndTime(animationStateExitName, 0) == null)
        {
            LogMissing(nameof(OnExit), animationStateExitName);
            return;
        }
        ForgetRequests(actor);
        actor.Get<ReelActorEventInterface>()?.OnReelEvent(ActorEventType.ForceIdle, $"{animationStateExitName}&{animationCrossTime}");
    }

    /// <summary>Clears the names of the last requested clips, so that the next request is played even if it is for the same clip.</summary>
    static void ForgetRequests(SceneObject actor)
    {
        foreach (var runner in actor.GetAllBelow<KZLuaPlayableGraphRunner>()) runner.luaGraph?.SetClipCache(null);
    }

    PlayAnimatorStateQueryInterface? FindQuerier()
    {
        if (!EngineObject.Exists(_querier)) _querier = actor ? actor.GetBelow<PlayAnimatorStateQueryInterface>() : null;
        return _querier;
    }

    void Tell(bool isEnter, float time)
    {
        if (EngineObject.Exists(_reelProxy)) _reelProxy.OnStatePlayAnimatorStateClip(animationStateName, isEnter, time);
    }

    void LogMissing(string hook, string state) =>
        Log.Error($"PlayAnimatorStateClip.{hook}  {(actor ? actor.Name : "")} _ {state} is null.  , cutscene: {CutsceneName}");
}
