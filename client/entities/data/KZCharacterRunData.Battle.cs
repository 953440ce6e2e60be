using System.Collections.Generic;
using System.Diagnostics.CodeAnalysis;

namespace KZ;

public sealed partial class KZCharacterRunData
{
    /// <summary>What the abilities of this battle have added to attributes.</summary>
    readonly List<KZCharacterAttr> _battleAttrs = [];

    KZBattleBuffContainer? _buffContainer;

    /// <summary>Made on first use. Null drops it, as a death does.</summary>
    [AllowNull]
    public KZBattleBuffContainer buffContainer
    {
        get => _buffContainer ??= new(holder);
        set => _buffContainer = value;
    }

    public KZGameBattleStandPos battleStandPos { get; set; }

    /// <summary>The slot that the character is moving to.</summary>
    public KZGameBattleStandPos waitSetBattleStandPos { get; set; }

    /// <summary>The slot before the last imprisonment.</summary>
    public KZGameBattleStandPos lastBattleStandPos { get; set; }

    /// <summary>The action points that are left in this round.</summary>
    public int iActionPoint { get; set; }

    /// <summary>The turns that the character still has to skip.</summary>
    public int iDelayActionCount { get; set; }

    /// <summary>Added to Spd at the start of each round.</summary>
    public float AdditionalSpeed { get; set; }

    /// <summary>The speed by which this round orders its turns.</summary>
    public float fCurSpeedDelta { get; private set; }

    /// <summary>The battle statistics: null before the first battle, and kept from then on.</summary>
    public KZBattleAnalysis? analysis { get; private set; }

    public void SetBattlePosition(int pos) => battleStandPos = (KZGameBattleStandPos)pos;

    public void SetWaitBattlePosition(KZGameBattleStandPos pos) => waitSetBattleStandPos = pos;

    public void SetWaitBattlePosition(int pos) => SetWaitBattlePosition((KZGameBattleStandPos)pos);

    public void DoSetWaitBattlePosition() => battleStandPos = waitSetBattleStandPos;

    public void ReSetWaitBattlePosition() => waitSetBattleStandPos = battleStandPos;

    /// <summary>0 spends one point, and a negative number adds points.</summary>
    public void UseActionPoint(int usePoint)
    {
        iActionPoint -= usePoint == 0 ? 1 : usePoint;
        KZBattleStatus.isActionPointChange = true;
    }

    public void UseDelayActionCount()
    {
        fCurSpeedDelta = 0;
        iDelayActionCount--;
    }

    public void OnResetRound()
    {
        fCurSpeedDelta = GetAttrTotalValue(KZCharacterAttrType.Spd) + AdditionalSpeed;
        iActionPoint = (int)GetAttrTotalValue(KZCharacterAttrType.ActionPoint);
        KZBattleStatus.isActionPointChange = true;
    }

    public void OnStartBattle()
    {
        buffContainer.OnPhaseEvent(KZBuffPhase.EnterBattle, null);
        CreateAnalysis();
    }

    public void OnFinishBattle()
    {
        buffContainer.OnPhaseEvent(KZBuffPhase.FinishBattle, null);
        buffContainer.AfterBattleHandle();
        // A buff that outlasts the battle removes its own contributions when it ends.
        foreach (var attr in _battleAttrs)
            if (!buffContainer.HoldsAttr(attr)) RemoveAttrByRef(attr);
        _battleAttrs.Clear();
        AdditionalSpeed = 0;
        iDelayActionCount = 0;
        ClearBlock();
    }

    /// <summary>Lets a contribution end with the battle. HP and pressure stay as they are.</summary>
    public void NoteBattleAttr(KZCharacterAttr attr)
    {
        if (attr.AttrType is not (KZCharacterAttrType.HP or KZCharacterAttrType.Pressure)) _battleAttrs.Add(attr);
    }

    public void OnStartPlayerTurn() => buffContainer.OnPhaseEvent(KZBuffPhase.EnterTurn, null);

    public void OnFinishPlayerTurn() => buffContainer.OnPhaseEvent(KZBuffPhase.FinishTurn, null);

    /// <summary>Makes the character the holder of the buffs that an earlier one left.</summary>
    internal void HandBuffsTo(KZCharacterBase character) => _buffContainer?.holder = character;

    /// <summary>Does nothing when there is a record already.</summary>
    public void CreateAnalysis() => analysis ??= new()
    {
        InstID = instanceId,
        sdCharID = sdCharacter?.ID ?? 0,
        isLeft = holder && holder.isLeftSide,
        pos = battleStandPos,
        name = sCharacterName,
    };

    public void AddAnalysis(KZAnalysisType type, float value)
    {
        CreateAnalysis();
        analysis!.AddAnalysis(type, value);
    }
}
