using System.Collections.Generic;
using System.Linq;

namespace KZ;

// The numbers and words of the hits. They wait for the moment at which the cutscene shows the hit.
public sealed partial class KZGameBattleSkill
{
    /// <summary>The values are the indices of the tips' ids in the column HPEffectID. Index 1 is for healing by abilities.</summary>
    enum HpTipKind { Normal = 0, Critical = 2, Shield = 3 }

    readonly record struct HpTip(KZCharacterBase Target, HpTipKind Kind, int Amount);

    readonly List<HpTip> _hpTips = [];

    /// <summary>One entry for each missed hit.</summary>
    readonly Queue<KZCharacterBase> _missTargetList = [];

    public void FireHpTip()
    {
        if (_sdSkill is null) return;
        string[] ids = BattleCells.Texts(_sdSkill.HPEffectID);
        foreach (var tip in _hpTips.OrderBy(static tip => tip.Kind))
        {
            if ((int)tip.Kind < ids.Length) BattleTip.Fire(ids[(int)tip.Kind], tip.Target, "hp", $"-{tip.Amount}");
        }
        _hpTips.Clear();
    }

    public void FireMissTips()
    {
        while (_missTargetList.TryDequeue(out var target)) BattleTip.Fire(SDHelper.GetSDConfigValueString("DefaultMiss"), target);
    }
}
