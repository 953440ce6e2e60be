using System;
using System.Collections.Generic;
using Engine;
using Reel.ActionClips;

namespace KZ;

/// <summary>
/// Sits on an actor that belongs to the scripts. It passes the actor's cutscene events on to them, plays its sounds, finds its nodes, and
/// has the models that the actor carries follow its animations.
/// </summary>
public sealed class ReelAdaptorEventProxy : ScriptComponent, ReelActorEventInterface
{
    /// <summary>Receives each event as the number of its <see cref="ActorEventType"/> and its parameter.</summary>
    [NotSaved] public Action<int, string?>? callback;

    bool _bIsWorking = true;

    /// <summary>Whether the binding has been searched for. A failed search isn't repeated.</summary>
    bool _isTryFind;

    KZPrefabNodeBindingComponent? _pBindingComp;

    /// <summary>The runners of the models below the binding's object, without the first, which is the actor's own. Null at first.</summary>
    KZLuaPlayableGraphRunner[]? _childrenPlayableGraphRunners;

    /// <summary>The clip that each runner was last told to play.</summary>
    AnimationClip?[] _childrenPlayAnimationClips = [];

    KZPrefabNodeBindingComponent? Binding
    {
        get
        {
            if (!_isTryFind) _pBindingComp = GetBelow<KZPrefabNodeBindingComponent>();
            _isTryFind = true;
            return _pBindingComp;
        }
    }

    public void OnReelEvent(ActorEventType type, string? param) => callback?.Invoke((int)type, param);

    public void OnLuaReelEvent(string evtType, string? param) =>
        throw new NotImplementedException($"{nameof(ReelAdaptorEventProxy)} takes no events by name");

    public void OnWWiseAudio(string evtName, int opCode, int opParam, bool isGameObj)
    {
        var shared = ReelAdaptor.EntityWWiseAudioRoot;
        ReelSounds.Do(evtName, opCode, opParam, isGameObj || !shared ? Object : shared);
    }

    public Transform? FindBindNodeByName(string nodeName) => Binding ? Binding.FindTransformByName(nodeName) : null;

    public Transform[]? FindBindNodesByGroupName(string groupName) => Binding ? Binding.FindTransformsByGroupName(groupName) : null;

    public T? FindBindNodeByName<T>(string nodeName) where T : Component => Binding ? Binding.FindComponentByName<T>(nodeName) : null;

    public T[]? FindBindNodesByGroupName<T>(string groupName) where T : Component =>
        Binding ? Binding.FindComponentsByGroupName<T>(groupName) : null;

    public bool IsReelEventWorking() => _bIsWorking;

    /// <summary>Switched off while a character on the same object takes the events.</summary>
    public void SetIsWorking(bool isWorking) => _bIsWorking = isWorking;

    public void OnStatePlayAnimatorStateClip(string clipName, bool isEnter, float delta)
    {
        if (!Binding) return;
        var runners = _childrenPlayableGraphRunners ??= FindRunners(Binding.Transform);
        if (isEnter || _childrenPlayAnimationClips.Length != runners.Length) _childrenPlayAnimationClips = new AnimationClip?[runners.Length];
        for (var i = 0; i < runners.Length; i++)
        {
            if (!runners[i] || runners[i].luaGraph is not { } graph) continue;
            var clip = graph.GetAnimationClipByNameAndTime(clipName, delta);
            if (!clip || clip == _childrenPlayAnimationClips[i]) continue;
            graph.PlayAnimationByClip(clip, true, 0);
            _childrenPlayAnimationClips[i] = clip;
        }
    }

    static KZLuaPlayableGraphRunner[] FindRunners(Transform model)
    {
        var found = new List<KZLuaPlayableGraphRunner>();
        for (var i = 1; i < model.ChildCount; i++)
        {
            var runner = model.GetChild(i).GetBelow<KZLuaPlayableGraphRunner>();
            if (runner) found.Add(runner);
        }
        return [.. found];
    }
}
