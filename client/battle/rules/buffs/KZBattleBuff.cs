using System.Collections.Generic;

namespace KZ;

/// <summary>
/// One buff on one character. It runs its triggers in a phase, on an occasion, or once when it is given. It ends when its layers are used
/// up, and its container removes it in the next tick.
/// </summary>
public sealed partial class KZBattleBuff
{
    readonly KZBattleBuffContainer _container;
    readonly KZBuffPhase _phase;
    readonly KZBuffOppo _oppo;
    readonly KZBuffReduceType _reduceType;

    /// <summary>The character that gave the buff; null when it is unknown.</summary>
    KZCharacterBase? _sourceCharacter;

    /// <summary>The context in which the buff was given. After the first event, that of the current event, or null.</summary>
    KZBattleSkillContext? _skillContext;

    /// <summary>What the buff's triggers added to the holder's attributes.</summary>
    List<KZCharacterAttr>? _extraAttrList;

    bool _isUsingEvent, _isFirstTurnFinished;

    /// <param name="layer">0 or less makes a buff that has worn off already.</param>
    /// <param name="skillContext">Null for a buff that no skill, item or talent gave.</param>
    public KZBattleBuff(SDBattleBuff row, int layer, KZBattleSkillContext? skillContext, KZBattleBuffContainer container)
    {
        sdBuff = row;
        iCurLayer = int.Max(layer, 0);
        bDirty = layer <= 0;
        _container = container;
        _skillContext = skillContext;
        if (skillContext is not null) _sourceCharacter = KZGameBattleMgr.getInstance.GetRoundPlayer(skillContext.iSourceId);
        _phase = (KZBuffPhase)row.Phase;
        _oppo = (KZBuffOppo)row.Opportunity;
        _reduceType = (KZBuffReduceType)row.ReduceType;

        // Buffs that a skill gives are shown when the holder returns to its slot, and others by this event.
        if (KZBattleStatus.isSkilling || bDirty) return;
        KZSysEventMgr.RegEvent(KZSysEventType.BATTLE_ITEM_USING, _OnUsingItem);
        _isUsingEvent = true;
    }

    public SDBattleBuff sdBuff { get; set; }
    public string sBuffId => sdBuff.ID;
    public string sTag => sdBuff.Tag;
    public int iHolderId => Holder.instanceId;

    /// <summary>Never negative.</summary>
    public int iCurLayer { get; private set; }

    /// <summary>Whether the buff has ended and only waits for its removal.</summary>
    public bool bDirty { get; private set; }

    /// <inheritdoc cref="_skillContext"/>
    internal KZBattleSkillContext? GivingContext => _skillContext;

    KZCharacterBase Holder => _container.holder;
    KZCharacterBase? Source => _sourceCharacter ? _sourceCharacter : null;

    /// <summary>The same buff with as many layers, for another character.</summary>
    public KZBattleBuff Copy(KZBattleBuffContainer container) => new(sdBuff, iCurLayer, _skillContext, container);

    public void OnStart() => _HandleAddIcon();

    public void OnTick(float dt) => _HandleLoopEffect();

    public void OnExecute() => _HandleCheckAndTrigger(ignoreDirty: false);

    public void OnExecute(KZBuffPhase phase, KZBattleSkillContext? context) =>
        ExecuteWith(context, isItsTurn: phase == _phase, ignoreDirty: false);

    public void OnExecute(KZBuffOppo occasion, KZBattleSkillContext? context) =>
        ExecuteWith(context, isItsTurn: occasion == _oppo, ignoreDirty: occasion == KZBuffOppo.BuffRemove);

    /// <summary>Runs only the triggers that multiply by the layers, for layers that are about to be added.</summary>
    /// <param name="context">The context in which the layers are given.</param>
    public void ImmediateLayersTrigger(int layers, KZBattleSkillContext? context)
    {
        if (!bDirty) _HandleBuffTrigger(sdBuff.LayersTriggerID, layers, context ?? _skillContext ?? new());
    }

    public void OnReduce(KZBuffPhase phase)
    {
        switch (phase, _reduceType)
        {
            case (KZBuffPhase.EnterTurn, KZBuffReduceType.EnterTurn_Clear):
                _HandleDirty();
                break;
            case (KZBuffPhase.EnterTurn, KZBuffReduceType.EnterTurn_MinusOne):
            case (KZBuffPhase.FinishTurn, KZBuffReduceType.FinishTurn_MinusOne):
            case (KZBuffPhase.FinishTurn, KZBuffReduceType.FinishTurn_WithoutFirst_MinusOne) when _isFirstTurnFinished:
                _HandleLayer(-1);
                break;
            case (KZBuffPhase.FinishTurn, _):
                _isFirstTurnFinished = true;
                break;
        }
    }

    public void OnReduce(KZBuffOppo occasion)
    {
        if ((occasion, _reduceType) is (KZBuffOppo.BeAttacked, KZBuffReduceType.Attacked_MinusOne)
            or (KZBuffOppo.BeDirectHurt, KZBuffReduceType.DirectHurt_MinusOne)) _HandleLayer(-1);
    }

    public void OnAddition(int delta) => _HandleLayer(delta);

    /// <summary>Sets the layers; with 0 or less the buff ends.</summary>
    public void OnSetLayerCount(int count)
    {
        iCurLayer = int.Max(count, 0);
        if (iCurLayer > 0) _HandleUpdateLayer();
        else _HandleDirty();
    }

    /// <summary>Adds layers, or takes them. Without any left the buff ends; one that has ended stays so.</summary>
    public void _HandleLayer(int delta)
    {
        if (!bDirty) OnSetLayerCount(iCurLayer + delta);
    }

    public void OnForceDirty() => _HandleLayer(-iCurLayer);

    /// <summary>The buff goes on showing while its holder leaves the slot.</summary>
    public void OnSkillPullOut(bool pulling) { }

    /// <summary>Shows the buff on its holder, which has returned to its slot.</summary>
    public void OnSkillBackOut(bool backing)
    {
        if (!backing) _HandleShowEffect();
    }

    public void OnDeadHandle() => OnForceDirty();

    /// <summary>Called when the battle is over. The row says what happens to the layers.</summary>
    public void AfterBattleHandle()
    {
        const int End = 1, Less = 2, More = 3;
        switch (sdBuff.AfterBattleHandle)
        {
            case End: OnForceDirty(); break;
            case Less: _HandleLayer(-1); break;
            case More: _HandleLayer(1); break;
        }
        Detach();
    }

    /// <summary>Hides the buff and drops its references to the battle. A buff that stays is shown again in the next one.</summary>
    public void Detach()
    {
        _HandleHideEffect();
        Forget();
    }

    /// <summary>Drops the references to the battle, without using its objects, which may have been destroyed already.</summary>
    public void Forget()
    {
        OnWillClear();
        _reelSection = null;
        _effectShow = 0;
        _isLoadShowEffect = false;
        _sourceCharacter = null;
        _skillContext = null;
    }

    public bool HoldsAttr(KZCharacterAttr attr) => _extraAttrList?.Contains(attr) ?? false;

    public void OnWillClear()
    {
        if (!_isUsingEvent) return;
        KZSysEventMgr.UnRegEvent(KZSysEventType.BATTLE_ITEM_USING, _OnUsingItem);
        _isUsingEvent = false;
    }

    void ExecuteWith(KZBattleSkillContext? context, bool isItsTurn, bool ignoreDirty)
    {
        if (context is not null)
        {
            _skillContext = context;
            context.sBuffId = sBuffId;
        }
        if (isItsTurn) _HandleCheckAndTrigger(ignoreDirty);
        _AfterBuffTrigger(context);
    }

    void _HandleCheckAndTrigger(bool ignoreDirty)
    {
        if (bDirty && !ignoreDirty) return;
        // A local copy, because the triggers can cause further events, which set the field to null.
        var context = _skillContext ??= new();
        context.sBuffId = sBuffId;
        if (!KZBattleCheck.Check(sdBuff.CheckID, Source, Holder, context)) return;

        _HandleBuffTrigger(sdBuff.SingleTriggerID, 1, context);
        _HandleBuffTrigger(sdBuff.LayersTriggerID, iCurLayer, context);
        context.sBuffId = null;
        context.AddIconShow(Holder.instanceId, sdBuff.BufIconShowID);
    }

    void _HandleBuffTrigger(string triggerIds, int multiplier, KZBattleSkillContext context)
    {
        foreach (string id in BattleCells.Ids(triggerIds))
        {
            var result = KZBattleTrigger.ProcessTrigger(id, Source, Holder, context, multiplier);
            // A buff that has ended can't take the change back any more, so it lasts until the battle ends.
            if (bDirty || result?.extraAttrDict?.GetValueOrDefault(Holder.instanceId) is not { } attr) continue;
            (_extraAttrList ??= []).Add(attr);
        }
    }

    void _AfterBuffTrigger(KZBattleSkillContext? context)
    {
        context?.sBuffId = "";
        _skillContext = null;
    }

    /// <summary>Ends the buff, and takes back what it has added to its holder's attributes.</summary>
    void _HandleDirty()
    {
        if (bDirty) return;
        bDirty = true;
        OnWillClear();
        _HandleClearExtraAttr();
        _HandleHideEffect();
        _HandleRemoveIcon();
    }

    void _HandleClearExtraAttr()
    {
        if (_extraAttrList is null) return;
        foreach (var attr in _extraAttrList) Holder.runData.RemoveAttrByRef(attr);
        _extraAttrList = null;
    }
}
