using System;
using Engine;
using Engine.UI;

namespace KZ;

/// <summary>Asks, after a lost battle, whether the heroes are to be revived for a price. Whoever opens it supplies both actions.</summary>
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

    /// <summary>The view goes first, so that a screen which the action opens is seen alone.</summary>
    void Answer(Action? action)
    {
        EngineUtils.DestroyGameObject(Object, immediate: true);
        action?.Invoke();
    }
}
