using System;
using Engine;
using Engine.UI;

namespace KZ;

/// <summary>Asks after a lost battle whether the heroes are to be revived for a price.</summary>
public sealed class UIBattleFailed : IUIBase
{
    public Label reviveDescText = null!, reviveCurrencyText = null!;

    Action? _onReviveDelegate, _onLeaveDelegate;

    public void Set(Action? onReviveCallback, Action? onLeaveCallback)
    {
        _onReviveDelegate = onReviveCallback;
        _onLeaveDelegate = onLeaveCallback;
    }

    [Message] public void OnClickRevive() => Answer(_onReviveDelegate);

    [Message] public void OnClickLeave() => Answer(_onLeaveDelegate);

    protected override void UpdateView()
    {
        base.UpdateView();
        reviveDescText.Text = LocalizationHelper.GetLocalDict("_REVIVE_DESC");
        reviveCurrencyText.Text = SDHelper.GetSDConfigValueString("ReviveCurrency");
    }

    /// <summary>Closes the view before the callback runs, because that may open another screen.</summary>
    void Answer(Action? action)
    {
        EngineUtils.DestroyGameObject(Object, immediate: true);
        action?.Invoke();
    }
}
