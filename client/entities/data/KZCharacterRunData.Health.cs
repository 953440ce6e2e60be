using System;

namespace KZ;

public sealed partial class KZCharacterRunData
{
    /// <summary>
    /// The HP that <see cref="KeepLife"/> has given a living character. The next bonus is reduced by them, because otherwise taking
    /// equipment off and putting it on again would heal. A full heal settles them, down to <see cref="_lentMaxHp"/>.
    /// </summary>
    int _lentHp;

    /// <summary>
    /// By how much <see cref="KeepLife"/> has raised maximum HP, which would otherwise be below 1. The next bonus to it is reduced by this.
    /// Setting maximum HP settles it.
    /// </summary>
    int _lentMaxHp;

    /// <summary>The total of the HP contributions. It can go below 0.</summary>
    public int iCurHp => (int)GetAttrTotalValue(KZCharacterAttrType.HP);

    /// <summary>Not derived from the attributes: whatever adds or removes an HP bonus keeps it up.</summary>
    public int iMaxHp { get; private set; }

    /// <summary>Never negative, and 0 when maximum HP is 0.</summary>
    public float fHpPercent => iMaxHp == 0 ? 0 : Math.Max((float)iCurHp / iMaxHp, 0);

    /// <summary>For the screens, which show no HP below 0.</summary>
    public string HpText => $"{Math.Max(iCurHp, 0)} / {iMaxHp}";

    public bool IsHpDead => iCurHp <= 0;
    public int iCurPressure => (int)GetAttrTotalValue(KZCharacterAttrType.Pressure);

    /// <summary>The shield points that are left.</summary>
    public int blockHp { get; private set; }

    /// <summary>The shield points that were granted since the shield was last cleared.</summary>
    public int maxBlockHp { get; private set; }

    public bool hasBlock => blockHp > 0;

    public void ForceRefreshMaxHp(float maxHp)
    {
        iMaxHp = (int)maxHp;
        _lentMaxHp = 0;
    }

    /// <summary>Heals, or damages with a negative change, and returns what passed the shield. At 0 HP the holder dies.</summary>
    /// <param name="context">What caused the change. It notes its source as the killer when the character dies of it.</param>
    /// <param name="force">Raises maximum HP as far as needed. Otherwise the base HP, not the total, is capped at it.</param>
    public int AddHp(int deltaHp, KZBattleSkillContext? context = null, bool force = false)
    {
        if (BaseOf(KZCharacterAttrType.HP) is not { } baseHp)
        {
            Logger.LogErr($"Character {sdCharacter?.ID} has no HP attribute to change");
            return 0;
        }
        bool wasAlive = !IsHpDead;
        int result = BlockHp(deltaHp);
        KZBattleStatus.isHpChange = true;

        float before = baseHp.AttrValue;
        float after = force ? before + result : Math.Min(before + result, iMaxHp);
        baseHp.SetValue(after);
        if (after > iMaxHp) ForceRefreshMaxHp(after);
        if (iCurHp >= iMaxHp) _lentHp = _lentMaxHp;

        // By iCurHp, like IsHpDead: a transformation can leave a fraction of a point, on which no character lives.
        if (IsHpDead)
        {
            if (wasAlive) context?.iSourceKillerId = context.iSourceId;
            KillHolder();
        }
        if (result > 0) analysis?.AddAnalysis(KZAnalysisType._ANALYSIS_BE_HEALTH, baseHp.AttrValue - before);
        else analysis?.AddAnalysis(KZAnalysisType._ANALYSIS_BE_HURT, before - baseHp.AttrValue);
        return result;
    }

    /// <summary>
    /// Heals up to maximum HP. <see cref="AddHp(int, KZBattleSkillContext?, bool)"/> alone would go beyond it by what equipment adds,
    /// because it caps only the base HP.
    /// </summary>
    internal void Heal(int hp, KZBattleSkillContext? context = null) => AddHp(Math.Clamp(iMaxHp - iCurHp, 0, hp), context);

    /// <summary>Drops the fraction.</summary>
    public int AddHp(float hp, KZBattleSkillContext? context = null, bool force = false) => AddHp((int)hp, context, force);

    /// <summary>Drops the fraction.</summary>
    public int ReduceHp(float hp, KZBattleSkillContext? context = null, bool force = false) => AddHp(-hp, context, force);

    /// <summary>Returns the part of a change that passes the shield. A shield that breaks lets the whole hit through.</summary>
    public int BlockHp(int deltaHp)
    {
        if (deltaHp >= 0 || !hasBlock) return deltaHp;
        KZBattleStatus.isHpChange = true;
        int left = blockHp + deltaHp;
        blockHp = Math.Max(left, 0);
        return left >= 0 ? 0 : deltaHp;
    }

    public void AddBlock(int blockValue)
    {
        blockHp += blockValue;
        maxBlockHp += blockValue;
        KZBattleStatus.isHpChange = true;
    }

    public void ClearBlock()
    {
        blockHp = maxBlockHp = 0;
        KZBattleStatus.isHpChange = true;
    }

    /// <summary>
    /// Keeps a change of HP bonuses from killing or reviving: the living have at least 1 HP afterwards, and the dead the HP that they had.
    /// Called after the change.
    /// </summary>
    /// <param name="before">The HP before the change.</param>
    internal void KeepLife(int before)
    {
        int correction = before - iCurHp;
        if (before > 0)
        {
            int repaid = Math.Clamp(iCurHp - before, 0, _lentHp);
            correction = Math.Max(-repaid, 1 - iCurHp);
            _lentHp += correction;
        }
        else _lentHp = 0;
        BaseOf(KZCharacterAttrType.HP)?.AddValue(correction);
        // Without its bonuses, maximum HP can be below 1 after a loss of HP. A heal up to such a maximum would kill.
        int withoutLoan = iMaxHp - _lentMaxHp;
        iMaxHp = Math.Max(withoutLoan, 1);
        _lentMaxHp = iMaxHp - withoutLoan;
        KZBattleStatus.isHpChange = true;
    }

    void KillHolder()
    {
        if (holder) holder.DoDead();
        else Logger.LogErr($"Character {sdCharacter?.ID} has no HP left, but no holder that could die");
    }
}
