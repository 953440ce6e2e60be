using System;
using System.Linq;
using Engine;
using Engine.UI;

namespace KZ;

/// <summary>The summary at the end of a run: how far the party came, and what it is worth.</summary>
public sealed class UIBalanceLevel : UIBaseView
{
    /// <summary>The scores in this order: highest floor, attributes, enemies killed, domains, bosses killed, equipment.</summary>
    public Label[] scoreTextArray = [];

    public Label totalScoreText = null!;

    Action? _onLeaveDelegate;

    public void Set(Action? leaveCallback) => _onLeaveDelegate = leaveCallback;

    /// <summary>Called by the template's button. A second click in the same frame does nothing.</summary>
    [Message]
    public void OnClickLeave()
    {
        var leave = _onLeaveDelegate;
        _onLeaveDelegate = null;
        EngineUtils.DestroyGameObject(Object);
        leave?.Invoke();
    }

    protected override void UpdateView()
    {
        base.UpdateView();
        var party = KZDataModelMgr.getInstance.CharacterModel.matesList.Select(static mate => mate.runtimeData).ToArray();
        var records = KZGameBattleMgr.getInstance.DetailAnalysisData;
        var hero = KZEntityMgr.getInstance.GetHero();
        float properties = party.Sum(KZLevelFormula.CalculatePropertyScore);
        float domains = party.Sum(KZLevelFormula.CalculateDomainScore);
        float items = KZLevelFormula.CalculateItemScore(KZLocalData.bagItem.GetBagItemsByType(KZItem.Type.Equip));

        float[] scores =
        [
            hero ? hero.maxFloor : 0,
            properties,
            KZLevelFormula.CalculateAnalysisValue(records, KZAnalysisType._ANALYSIS_KILL_ENEMY),
            domains,
            KZLevelFormula.CalculateAnalysisValue(records, KZAnalysisType._ANALYSIS_KILL_BOSS),
            items,
        ];
        foreach (var (label, score) in scoreTextArray.Zip(scores)) label.Text = $"{(int)score}";
        totalScoreText.Text = $"{(int)(items + (domains + properties))}";
    }
}
