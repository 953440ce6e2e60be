using System.Collections.Generic;
using System.Linq;

namespace KZ;

/// <summary>The scores that a run ends with.</summary>
public static class KZLevelFormula
{
    const int DomainFactor = 5, StarFactor = 200;

    public static float CalculatePropertyScore(KZCharacterRunData runData) =>
        3 * runData.GetAttrTotalValue(KZCharacterAttrType.Atk)
        + runData.GetAttrTotalValue(KZCharacterAttrType.HP)
        + runData.GetAttrTotalValue(KZCharacterAttrType.Hit) / 10;

    public static float CalculateDomainScore(KZCharacterRunData runData) =>
        runData.DomainDictWithTrig.Keys.Concat(runData.DomainDictWithoutTrig.Keys)
            .Sum(static id => (float)(DomainFactor * (SDDomain.GetElement(id).OrLog(id)?.Value ?? 0)));

    /// <summary>Counts each kind of equipment once, however many there are.</summary>
    public static float CalculateItemScore(List<KZItem>? items) =>
        items?.Sum(static item => (float)(StarFactor * (SDEquip.GetElement(item.ID).OrLog(item.ID)?.Starrank ?? 0))) ?? 0;

    /// <summary>What the player's side has done, over all records.</summary>
    public static int CalculateAnalysisValue(List<KZBattleAnalysis> records, KZAnalysisType type) =>
        (int)records.Where(static record => record.isLeft).Sum(record => record.GetAnalysisValue(type));
}
