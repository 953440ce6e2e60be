/*
 * Opens the view of the dialogue row and completes the step with the row's next event when the
 * view calls back.
 */
namespace KZ;

/// <summary>Shows one line of a dialogue.</summary>
public sealed class KZLevelDialogue : KZLevelEventBase
{
    protected override void OnInit()
    {
        var row = Need(SDLevelDialogue.GetElement(sNextID));
        OpenView<UIDialogue>(UITypes._UI_LEVELEVENT_DIALOGUE).Set(row, () => DoNext(row.NextType, row.NextID, row.PreEffect));
        if (row.CharacterMoveable == 1) ReleaseHero();
    }
}
