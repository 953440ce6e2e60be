/*
 * Compares the scores of KZLevelFormula with sums worked out by hand, after writing known values
 * into the table rows they are computed from.
 */
using System.Linq;
using KZ;
using Xunit;

namespace Tests;

public sealed class LevelFormulaTests(CharacterPackage package) : CharacterGame(package)
{
    [Fact]
    public void Scores_follow_attributes_domains_equipment_and_deeds()
    {
        var data = Record();
        var hero = data.runtimeData;
        Assert.Equal(3 * 10 + 120 + 1 / 10f, KZLevelFormula.CalculatePropertyScore(hero));

        SDDomain.GetElement("Sea")!.Value = 3;
        SDDomain.GetElement("Sky")!.Value = 4;
        foreach (string id in new[] { "Sea", "Sky" }) KZInPortalProcess.AddBattleDomain(hero, id, isUnlock: true);
        Assert.Equal(35, KZLevelFormula.CalculateDomainScore(hero));

        SDEquip.GetElement(1)!.Starrank = 2;
        SDEquip.GetElement(2)!.Starrank = 5;
        Assert.Equal(0, KZLevelFormula.CalculateItemScore(null));
        // Item 99 has no row. It logs an error and adds nothing, while the other two still count.
        Assert.Equal(1400,
            KZLevelFormula.CalculateItemScore([.. new[] { 1, 2, 99 }.Select(id => new KZItem(id, KZItem.Type.Equip, 1, false))]));
        AssertErrors("SDEquip has no row 99");

        KZBattleAnalysis[] records = [new() { isLeft = true }, new() { isLeft = true }, new()];
        foreach (var (record, value) in records.Zip([2.6f, 3.9f, 5])) record.AddAnalysis(KZAnalysisType._ANALYSIS_KILL_ENEMY, value);
        // The two left records make 2.6 + 3.9 = 6.5, which is cut to 6. Cutting each value first
        // would give 5. The third record isn't on the left, so its 5 is ignored.
        Assert.Equal(6, KZLevelFormula.CalculateAnalysisValue([.. records], KZAnalysisType._ANALYSIS_KILL_ENEMY));
    }
}
