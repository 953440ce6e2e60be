/*
 * Hands cutscene events to two settable callbacks, one for events by name and one for events by
 * type, while sounds go to ReelSounds and node lookups to a binding component below the attached
 * object. An event that arrives while its callback is null is dropped.
 */
using System;
using Engine;
using Reel.ActionClips;

namespace KZ;

/// <summary>Passes on an actor's cutscene events, without a component on it. Sounds and nodes are those of the attached object.</summary>
public sealed class ReelEventHandler(SceneObject attachObject, SceneObject rootObject) : ReelActorEventInterface
{
    public Action<string, string?>? luaEventCb;
    public Action<ActorEventType, string?>? eventCb;

    readonly SceneObject _attachObject = attachObject, _rootObject = rootObject;

    KZPrefabNodeBindingComponent? _pBindingComp;

    KZPrefabNodeBindingComponent? Binding
    {
        get
        {
            // Only a hit is kept: after a failed search, or once the component is destroyed, the
            // next access searches again, so a binding added later is still found.
            if (!_pBindingComp) _pBindingComp = _attachObject.GetBelow<KZPrefabNodeBindingComponent>();
            return _pBindingComp;
        }
    }

    public void OnLuaReelEvent(string evtType, string? param) => luaEventCb?.Invoke(evtType, param);

    public void OnReelEvent(ActorEventType type, string? param) => eventCb?.Invoke(type, param);

    /// <summary>
    /// Pause, resume and stop must pass the same isGameObj as the play did, or they address the
    /// other object.
    /// </summary>
    public void OnWWiseAudio(string evtName, int opCode, int opParam, bool isGameObj) =>
        ReelSounds.Do(evtName, opCode, opParam, isGameObj ? _attachObject : _rootObject);

    /// <summary>
    /// Null without a binding.
    /// </summary>
    public Transform? FindBindNodeByName(string nodeName) => Binding ? Binding.FindTransformByName(nodeName) : null;

    public Transform[]? FindBindNodesByGroupName(string groupName) => Binding ? Binding.FindTransformsByGroupName(groupName) : null;

    public T? FindBindNodeByName<T>(string nodeName) where T : Component => Binding ? Binding.FindComponentByName<T>(nodeName) : null;

    public T[]? FindBindNodesByGroupName<T>(string groupName) where T : Component =>
        Binding ? Binding.FindComponentsByGroupName<T>(groupName) : null;

    public bool IsReelEventWorking() => true;

    public void OnStatePlayAnimatorStateClip(string clipName, bool isEnter, float delta) =>
        throw new NotImplementedException($"{nameof(ReelEventHandler)} mirrors no animations");
}
