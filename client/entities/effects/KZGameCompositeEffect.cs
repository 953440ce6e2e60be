using System;
using System.Collections.Generic;
using Engine;

namespace KZ;

/// <summary>
/// The effects that one trigger row starts together. It is live from its construction until a tick of the manager finds it without
/// parts and without delayed ones to come.
/// </summary>
public sealed class KZGameCompositeEffect
{
    readonly LinkedList<KZGameEffect> _mEffects = [];

    /// <summary>How many delayed parts are still to join.</summary>
    int _iRetainCnt;

    /// <summary>True after <see cref="NotifyEffectDone"/>.</summary>
    bool _isDone;

    public KZGameCompositeEffect() => KZGameEffectMgr.getInstance.AddEffectInst(this);

    /// <summary>0 unless its creator sets one, to find it again with <see cref="KZGameEffectMgr.GetEffectInst"/>.</summary>
    public int InstID { get; set; }

    public string EffectTriggerId { get; set; } = "";

    public LinkedList<KZGameEffect> AllEffects => _mEffects;
    public int EffectsCount => _mEffects.Count;
    public bool HasDely => _iRetainCnt > 0;

    public void RetainRef() => _iRetainCnt++;

    public void ReleaseRef() => _iRetainCnt--;

    public void AddEffect(KZGameEffect ef, KZGameEffectParameter? ctx)
    {
        ef.eContext = ctx;
        ef.EffectTriggerId = EffectTriggerId;
        _mEffects.AddLast(ef);
    }

    /// <summary>Has the next tick end all live parts. A delayed part still joins, but plays only if it has a length.</summary>
    public void NotifyEffectDone()
    {
        _isDone = true;
        foreach (var effect in _mEffects) effect.IsSourceTriggerExpired = true;
    }

    /// <summary>Stops ticking that part, without finishing or destroying it.</summary>
    public void RemoveByInstId(int instID)
    {
        for (var node = _mEffects.First; node is not null; node = node.Next)
        {
            if (node.Value.InstID != instID) continue;
            node.Value.IsSourceTriggerExpired = true;
            Unlink(node);
            return;
        }
    }

    /// <summary>1 without parts.</summary>
    public float GetMinProgress()
    {
        var least = 1f;
        foreach (var effect in _mEffects)
            if (effect && !effect.IsAborted) least = MathF.Min(least, effect.CurEffectPercent());
        return least;
    }

    /// <summary>0 without parts.</summary>
    public float GetMaxProgress()
    {
        var most = 0f;
        foreach (var effect in _mEffects)
            if (effect && !effect.IsAborted) most = MathF.Max(most, effect.CurEffectPercent());
        return most;
    }

    /// <summary>A part that throws is ended and stops no other.</summary>
    public void TickInnerEffects(float dt)
    {
        var next = _mEffects.First;
        while (next is { } node)
        {
            next = node.Next;
            try { TickPart(node, dt); }
            catch (Exception e)
            {
                node.Value.Abort(e);
                Discard(node);
            }
        }
    }

    /// <summary>Destroys all live parts without their finish step.</summary>
    internal void DiscardParts()
    {
        while (_mEffects.First is { } node) Discard(node);
    }

    void TickPart(LinkedListNode<KZGameEffect> node, float dt)
    {
        var effect = node.Value;
        if (!effect || effect.IsAborted)
        {
            Discard(node);
            return;
        }
        if (!effect.IsEffectStarted()) return;
        if (effect.IsEffectFinished() || effect.IsSourceTriggerExpired || (_isDone && effect.TimeLength <= 0))
        {
            Finish(node, effect.HasSelfDestroy() ? effect.TimeLength - effect.ElapsedTime : 0);
            return;
        }
        effect.Tick(dt);
        if (effect.IsDoSelfDestroy) Finish(node, 0);
    }

    /// <param name="secondsLeft">How long the part's object stays.</param>
    void Finish(LinkedListNode<KZGameEffect> node, float secondsLeft)
    {
        Unlink(node);
        node.Value.OnFinished();
        SceneObject.Destroy(node.Value.Object, MathF.Max(secondsLeft, 0));
    }

    void Discard(LinkedListNode<KZGameEffect> node)
    {
        if (node.List is not null) Unlink(node);
        if (node.Value) SceneObject.Destroy(node.Value.Object);
    }

    void Unlink(LinkedListNode<KZGameEffect> node)
    {
        _mEffects.Remove(node);
        node.Value.OnUnlinked();
    }
}
