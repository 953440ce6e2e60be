namespace KZ;

/// <summary>Opens an altar. A combination that the player finds has its effect, and the altar's triggers follow.</summary>
public sealed class KZLevelAltar : KZLevelEventBase
{
    /// <summary>In seconds: how long the player sees the stones before the altar closes.</summary>
    const float AnswerTime = 1;

    protected override void OnInit()
    {
        var row = Need(SDAltar.GetElement(sNextID));
        OpenView<UIAltar>(UITypes._UI_LEVELEVENT_ALTAR).Set(row, () => DoNext(null), combination => CallLater(() =>
        {
            KZLevelAbility.HandleAbility(combination.AbilityID, combination.AbilityPara, $"{nameof(SDSlotComb)} {combination.SN}");
            DoNext(new(KZNextEvent.Type.Trigger, row.NextID, combination.PreEffect));
        }, AnswerTime));
    }
}
