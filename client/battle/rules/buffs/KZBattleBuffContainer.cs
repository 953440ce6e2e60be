using System.Collections.Generic;

namespace KZ;

/// <summary>
/// The buffs of one character, at most one of each id. A buff that is given again adds its layers to the existing one. New buffs are added
/// in the next tick, except those that run at once or when a battle begins. Ended ones are removed in the next tick.
/// </summary>
public sealed class KZBattleBuffContainer(KZCharacterBase? holder)
{
    const int ContainsTag = 1, IsTag = 2;

    /// <summary>By id, in the order in which they were added. Their layers wear off in this order.</summary>
    readonly OrderedDictionary<string, KZBattleBuff> _existBuffDict = [];

    readonly List<KZBattleBuff> _newBuffList = [], _dirtyBuffList = [];

    /// <summary>The buffs that run in a phase, and those that run on an occasion.</summary>
    readonly List<KZBattleBuff> _phaseBuffList = [], _oppoBuffList = [];

    /// <summary>The newest character that was built on the run data of this container. Null only as long as there are no buffs.</summary>
    public KZCharacterBase holder { get; set; } = holder!;

    public void AddBuff(SDBattleBuff row, int layers, KZBattleSkillContext? context) => _MarkNewBuff(new(row, layers, context, this));

    /// <summary>Gives this character a copy of another one's buff.</summary>
    public void AddBuff(KZBattleBuff buff) => _MarkNewBuff(buff.Copy(this));

    public void RemoveBuff(KZBattleBuff buff) => RemoveBuff(buff.sBuffId);

    public void RemoveBuff(string buffId) => GetExistBuffByID(buffId)?.OnForceDirty();

    public void OnTick(float dt)
    {
        for (int i = 0; i < _existBuffDict.Count; i++) _existBuffDict.GetAt(i).Value.OnTick(dt);
        Refresh();
    }

    /// <summary>Removes ended buffs and adds waiting ones.</summary>
    internal void Refresh()
    {
        _TickDirtyBuffs();
        _TickNewBuffs();
    }

    public void OnPhaseEvent(KZBuffPhase phase, KZBattleSkillContext? context)
    {
        // A buff that runs can add others to the list, but not remove any. The new ones wait for the next event.
        for (int i = 0, count = _phaseBuffList.Count; i < count; i++) _phaseBuffList[i].OnExecute(phase, context);
        OnReduceHandle(phase, context);
    }

    public void OnOppoEvent(KZBuffOppo occasion, KZBattleSkillContext? context)
    {
        for (int i = 0, count = _oppoBuffList.Count; i < count; i++) _oppoBuffList[i].OnExecute(occasion, context);
        OnReduceHandle(occasion, context);
    }

    /// <summary>Lets the layers wear off, after the buffs have run.</summary>
    public void OnReduceHandle(KZBuffPhase phase, KZBattleSkillContext? context)
    {
        for (int i = 0, count = _existBuffDict.Count; i < count; i++) _existBuffDict.GetAt(i).Value.OnReduce(phase);
    }

    /// <inheritdoc cref="OnReduceHandle(KZBuffPhase, KZBattleSkillContext?)"/>
    public void OnReduceHandle(KZBuffOppo occasion, KZBattleSkillContext? context)
    {
        for (int i = 0, count = _existBuffDict.Count; i < count; i++) _existBuffDict.GetAt(i).Value.OnReduce(occasion);
    }

    /// <summary>Removes buffs that end with the battle at once, because the next tick can be in another battle.</summary>
    public void AfterBattleHandle()
    {
        foreach (var (_, buff) in _existBuffDict) buff.AfterBattleHandle();
        _TickDirtyBuffs();
    }

    /// <param name="pulling">True when the holder leaves its slot for a skill's performance, false when it has arrived.</param>
    public void OnSkillPullOutEvent(bool pulling)
    {
        foreach (var (_, buff) in _existBuffDict) buff.OnSkillPullOut(pulling);
    }

    /// <param name="backing">True when the holder starts back to its slot, false when it has arrived.</param>
    public void OnSkillBackOutEvent(bool backing)
    {
        foreach (var (_, buff) in _existBuffDict) buff.OnSkillBackOut(backing);
    }

    /// <summary>Ends all buffs when their holder dies. The occasion BuffRemove isn't raised for them.</summary>
    public void OnDeadHandle()
    {
        for (int i = 0; i < _existBuffDict.Count; i++) _existBuffDict.GetAt(i).Value.OnDeadHandle();
        DropNewBuffs();
    }

    /// <summary>Called when the holder's object has been destroyed, and perhaps the battle with it.</summary>
    public void OnHolderGone()
    {
        foreach (var (_, buff) in _existBuffDict) buff.Forget();
        DropNewBuffs();
    }

    /// <summary>A new list, in the order in which the buffs were added. It can contain buffs that have just ended.</summary>
    public List<KZBattleBuff> GetExistBuffList() => [.. _existBuffDict.Values];

    public KZBattleBuff? GetExistBuffByID(string id) => _existBuffDict.GetValueOrDefault(id);

    /// <param name="tag">A zero tag selects every buff.</param>
    /// <param name="matchType">1: the buff's tag contains it; 2: it is the buff's tag; others select none.</param>
    public List<KZBattleBuff> GetBuffListByTag(string? tag, int matchType)
    {
        if (SDHelper.GetSDIsZeroString(tag)) return GetExistBuffList();
        var found = new List<KZBattleBuff>();
        foreach (var (_, buff) in _existBuffDict)
        {
            bool matches = matchType switch
            {
                ContainsTag => buff.sTag.Contains(tag),
                IsTag => buff.sTag == tag,
                _ => false,
            };
            if (matches) found.Add(buff);
        }
        return found;
    }

    /// <summary>Whether a buff that hasn't ended added this to the holder's attributes, and will remove it.</summary>
    public bool HoldsAttr(KZCharacterAttr attr)
    {
        foreach (var (_, buff) in _existBuffDict)
        {
            if (buff.HoldsAttr(attr)) return true;
        }
        return false;
    }

    void _MarkNewBuff(KZBattleBuff buff)
    {
        if (buff.sdBuff.ExeType > 0) _TryAddToImmediate(buff);
        else if ((KZBuffPhase)buff.sdBuff.Phase == KZBuffPhase.EnterBattle) TryAdd(buff, _phaseBuffList);
        else _newBuffList.Add(buff);
    }

    void _TickDirtyBuffs()
    {
        for (int i = 0; i < _existBuffDict.Count; i++)
        {
            var buff = _existBuffDict.GetAt(i).Value;
            if (buff.bDirty) _dirtyBuffList.Add(buff);
        }
        foreach (var buff in _dirtyBuffList)
        {
            buff.OnExecute(KZBuffOppo.BuffRemove, null);
            _existBuffDict.Remove(buff.sBuffId);
            _phaseBuffList.Remove(buff);
            _oppoBuffList.Remove(buff);
        }
        _dirtyBuffList.Clear();
    }

    void _TickNewBuffs()
    {
        foreach (var buff in _newBuffList)
        {
            if (buff.sdBuff.Phase > 0) TryAdd(buff, _phaseBuffList);
            else if (buff.sdBuff.Opportunity > 0) TryAdd(buff, _oppoBuffList);
            else buff.Detach();
        }
        _newBuffList.Clear();
    }

    /// <summary>Also runs the triggers: all of them the first time, later only those that multiply by the layers.</summary>
    void _TryAddToImmediate(KZBattleBuff buff)
    {
        if (GetExistBuffByID(buff.sBuffId) is { } existing) existing.ImmediateLayersTrigger(buff.iCurLayer, buff.GivingContext);
        if (TryAdd(buff, null)) buff.OnExecute();
    }

    /// <summary>False when the character already has this buff, which then gains the new layers.</summary>
    /// <param name="list">The buffs that run on the same kind of event; null for one that runs only now.</param>
    bool TryAdd(KZBattleBuff buff, List<KZBattleBuff>? list)
    {
        if (GetExistBuffByID(buff.sBuffId) is { } existing)
        {
            existing.OnAddition(buff.iCurLayer);
            buff.Detach();
            return false;
        }
        _existBuffDict.Add(buff.sBuffId, buff);
        list?.Add(buff);
        buff.OnStart();
        return true;
    }

    void DropNewBuffs()
    {
        foreach (var buff in _newBuffList) buff.Detach();
        _newBuffList.Clear();
    }
}
