namespace KZ;

/// <summary>Opens an altar. A combination that the player finds has its effect, and the altar's triggers follow.</summary>
public sealed class KZLevelAltar : KZLevelEventBase
{
    protected override void OnInit()
    {
        var row = Need(SDAltar.GetElement(sNextID));
        OpenView<UIAltar>(UITypes._UI_LEVELEVENT_ALTAR).Set(row, () => DoNext(null), combination =>
        {
            KZLevelAbility.HandleAbility(combination.AbilityID, combination.AbilityPara);
            DoNext(new(KZNextEvent.Type.Trigger, row.NextID, combination.PreEffect));
        });
    }
}
