using System.Collections.Generic;
using Engine;
using KZ;
using Reel.ActionClips;

namespace Tests.client.cutscene;

/// <summary>Notes what the clips of a cutscene tell it. Its nodes are those of the binding beside it.</summary>
public sealed class ToldActor : ScriptComponent, ReelActorEventInterface
{
    public bool isWorking = true;

    readonly List<string> _told = [];

    /// <summary>The time up to which an animation was mirrored.</summary>
    [NotSaved] public float Mirrored;

    /// <summary>Returns what the clips told since the last call.</summary>
    public string Told()
    {
        var told = string.Join("; ", _told);
        _told.Clear();
        return told;
    }

    public void OnLuaReelEvent(string evtType, string? param) => _told.Add($"{evtType} {param}");
    public void OnReelEvent(ActorEventType type, string? param) => _told.Add($"{type} {param}");

    public void OnWWiseAudio(string evtName, int opCode, int opParam, bool isGameObj) =>
        _told.Add($"{evtName} {opCode} {opParam} {isGameObj}");

    public void OnStatePlayAnimatorStateClip(string clipName, bool isEnter, float delta)
    {
        if (isEnter) _told.Add($"{clipName} begins");
        Mirrored = delta;
    }

    [Message] public void Count(int guests) => _told.Add($"{guests} guests");

    public Transform? FindBindNodeByName(string nodeName) => Nodes.FindTransformByName(nodeName);
    public Transform[]? FindBindNodesByGroupName(string groupName) => Nodes.FindTransformsByGroupName(groupName);
    public T? FindBindNodeByName<T>(string nodeName) where T : Component => Nodes.FindComponentByName<T>(nodeName);
    public T[]? FindBindNodesByGroupName<T>(string groupName) where T : Component => Nodes.FindComponentsByGroupName<T>(groupName);
    public bool IsReelEventWorking() => isWorking;

    KZPrefabNodeBindingComponent Nodes => Get<KZPrefabNodeBindingComponent>()!;
}
