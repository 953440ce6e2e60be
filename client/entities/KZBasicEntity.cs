using System;
using Engine;
using Reel.ActionClips;

namespace KZ;

/// <summary>
/// Base of everything in a level or a battle that the game steps through <see cref="KZEntityMgr"/>.
/// A kind that acts in cutscenes must override the actor members, which throw here.
/// </summary>
public class KZBasicEntity : ScriptComponent, KZGameEffectHolderDefine, ReelActorEventInterface
{
    internal const int TagUnlink = 1, TagDestroy = 2;

    int _instId;

    public virtual int instanceId => _instId;

    /// <summary>While false, the entity keeps its place in the registry but isn't ticked.</summary>
    public bool IsActiveTick { get; set; }

    /// <summary>0 keeps the entity, 1 has the registry unlink it, and 2 also has its object destroyed.</summary>
    public int RemoveTag { get; set; }

    /// <summary>The registry acts on it in its next tick.</summary>
    public bool DoRemoveMe(bool isDestroy)
    {
        RemoveTag = isDestroy ? TagDestroy : TagUnlink;
        return true;
    }

    public virtual void Tick(float dt) { }

    public virtual Animator? GetEFAnimator() => null;
    public virtual ClipPlayer? GetEFAnimation() => null;
    public virtual KZPrefabNodeBindingComponent? GetEFBindingNode() => null;
    public SceneObject GetObjectForEF() => Object;

    public void OnLuaReelEvent(string evtType, string? param) => throw NoActor();
    public virtual void OnReelEvent(ActorEventType type, string? param) => throw NoActor();
    public virtual Transform? FindBindNodeByName(string nodeName) => throw NoActor();
    public virtual Transform[]? FindBindNodesByGroupName(string groupName) => throw NoActor();
    public virtual T? FindBindNodeByName<T>(string nodeName) where T : Component => throw NoActor();
    public virtual T[]? FindBindNodesByGroupName<T>(string groupName) where T : Component => throw NoActor();
    public virtual void OnWWiseAudio(string evtName, int opCode, int opParam, bool isGameObj) => throw NoActor();
    public virtual bool IsReelEventWorking() => throw NoActor();
    public virtual void OnStatePlayAnimatorStateClip(string clipName, bool isEnter, float delta) => throw NoActor();

    /// <summary>Runs inside the call that adds the component, before its creator has initialised it.</summary>
    protected virtual void OnAwake()
    {
        _instId = Utils.GenerateNextID();
        IsActiveTick = true;
        KZEntityMgr.getInstance.AddObject(this);
    }

    protected virtual void OnStart() { }

    /// <summary>The registry needn't be notified: its next tick unlinks every destroyed entity.</summary>
    protected virtual void OnDestroyed() { }

    protected sealed override void CreateStep() => OnAwake();
    protected sealed override void StartStep() => OnStart();
    protected sealed override void DestroyStep() => OnDestroyed();

    NotImplementedException NoActor() => new($"{GetType().Name} doesn't take this call of a cutscene");
}
