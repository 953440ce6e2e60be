using System;
using System.Collections.Generic;
using System.Linq;
using Engine;

namespace KZ;

/// <summary>
/// The registry of all entities, which it ticks in the order of their creation. Additions and removals wait for
/// <see cref="TickObjects"/>, so an entity may do anything in its tick. The objects belong to the scene, normally below the entity root.
/// </summary>
public sealed class KZEntityMgr : SingletonPtr<KZEntityMgr>
{
    readonly LinkedList<KZBasicEntity> _lEntity = [];
    readonly List<KZBasicEntity> _lWaitAddEntity = [];

    /// <summary>
    /// The pending removal requests, each with its destroy flag. Keyed by entity, because two characters can share an id.
    /// </summary>
    readonly Dictionary<KZBasicEntity, bool> _mWaitRemoveEntity = [];

    KZCharacterHero? _pMainHero;
    KZCharacterBase? _pBoss;
    SceneObject? _root;
    int iMgrIdx;

    public SceneObject? GetRoot => _root ? _root : null;

    /// <summary>How many entities are linked or waiting to be.</summary>
    internal int Count => _lEntity.Count + _lWaitAddEntity.Count;

    public KZCharacterHero? GetHero() => _pMainHero ? _pMainHero : null;

    public KZCharacterBase? GetLevelBoss() => _pBoss ? _pBoss : null;

    /// <summary>The level boss reports the type Monster, so its creator has to name it.</summary>
    internal void SetLevelBoss(KZCharacterBase boss) => _pBoss = boss;

    /// <summary>Doesn't find an entity that was created since the last tick.</summary>
    public KZBasicEntity? GetEntityByInstId(int instId) => _lEntity.FirstOrDefault(entity => entity && entity.instanceId == instId);

    public void AddObject(KZBasicEntity bo)
    {
        if (_root) bo.Transform.Parent = _root.Transform;
        _lWaitAddEntity.Add(bo);
        if (bo is not KZCharacterBase character) return;
        if (!_pMainHero && character.entityType == KZEntityType.MainHero)
        {
            _pMainHero = character as KZCharacterHero;
            KZCtrlAdaptor.getInstance.heroAgent = _pMainHero;
        }
        else if (!_pBoss && character.entityType == KZEntityType.Boss) _pBoss = character;
    }

    /// <summary>The next tick unlinks the entity and destroys its object.</summary>
    public void RemoveObject(KZBasicEntity bo) => _mWaitRemoveEntity[bo] = true;

    /// <summary>Requests the removal of the oldest entity with that id. A later request replaces the flag of an earlier one.</summary>
    public void RemoveByInstId(int instId, bool isDestroy)
    {
        var named = _lEntity.Concat(_lWaitAddEntity).FirstOrDefault(entity => entity && entity.instanceId == instId);
        if (named) _mWaitRemoveEntity[named] = isDestroy;
    }

    public void TickObjects(float dt)
    {
        foreach (var entity in _lWaitAddEntity) _lEntity.AddLast(entity);
        _lWaitAddEntity.Clear();

        var node = _lEntity.First;
        while (node is not null)
        {
            var next = node.Next;
            var entity = node.Value;
            if (_mWaitRemoveEntity.Remove(entity, out bool isDestroy)) Unlink(node, isDestroy);
            else if (!entity || entity.RemoveTag > 0) Unlink(node, entity.RemoveTag == KZBasicEntity.TagDestroy);
            else if (entity.IsActiveTick) TickGuarded(entity, dt);
            node = next;
        }
    }

    public void DestroyObject(KZBasicEntity? bo)
    {
        if (bo) SceneObject.Destroy(bo.Object);
    }

    /// <summary>A new, empty object below the entity root, to hold what the caller builds.</summary>
    public SceneObject CreateObject()
    {
        var holder = new SceneObject();
        if (_root) holder.Transform.Parent = _root.Transform;
        return holder;
    }

    /// <summary>Takes a new root and names it.</summary>
    public void OnChangeEntityRoot(SceneObject root)
    {
        _root = root;
        root.Name = $"KZEntityMgr-{++iMgrIdx}";
    }

    /// <summary>Goes back to an earlier root, as the level does after a battle.</summary>
    public void OnSwitchSceneRoot(SceneObject root) => _root = root;

    public void OnExitBattleScene() => _root = null;

    public void OnExitLevelScene()
    {
        _root = null;
        _pMainHero = null;
        _lWaitAddEntity.Clear();
    }

    /// <summary>Drops the pending removal requests. Destroyed entities are unlinked without one.</summary>
    public void ClearLuaBattleRemainsData() => _mWaitRemoveEntity.Clear();

    void Unlink(LinkedListNode<KZBasicEntity> node, bool isDestroy)
    {
        _lEntity.Remove(node);
        if (isDestroy) DestroyObject(node.Value);
    }

    static void TickGuarded(KZBasicEntity entity, float dt)
    {
        try
        {
            entity.Tick(dt);
        }
        catch (Exception fault)
        {
            Log.Exception(fault, $"{EngineObject.LastNameOf(entity)}: {entity.GetType().Name}");
        }
    }
}
