using System;
using Engine;
using Engine.UI;

namespace KZ;

/// <summary>A message with one or two buttons. A click runs its callback at once; the alert closes at the manager's next tick.</summary>
public sealed class UIAlert : IUIBase
{
    public enum AlertType { OneButton = 1, TwoButton = 2 }

    public Label? title;
    public Label content = null!, confirm = null!, cancel = null!;
    public Button confirmBtn = null!, cancelBtn = null!;

    Action<UIAlert>? _confirmCallback, _cancelCallback;

    /// <summary>Opens an alert at once, on top of any open ones. A button without a text keeps the template's.</summary>
    public static void Show(string contentText, AlertType alertType,
        Action<UIAlert>? confirmCallback = null, Action<UIAlert>? cancelCallback = null,
        string titleText = "", string confirmText = "", string cancelText = "", TextAnchor align = TextAnchor.UpperLeft)
    {
        if (UIManager.PushUI(UITypes._UI_ALERT, isDirect: true) is UIAlert alert)
            alert.Show(titleText, contentText, confirmText, cancelText, alertType, confirmCallback, cancelCallback, align);
    }

    /// <summary>For a short text, which is centred. Does nothing while an alert is open, as after two taps in one frame.</summary>
    public static void ShowSingle(string contentText, AlertType alertType, Action<UIAlert>? confirmCallback = null)
    {
        if (UIManager.getInstance.IsOpenOrQueued(UITypes._UI_ALERT)) return;
        Show(contentText, alertType, confirmCallback, align: TextAnchor.UpperCenter);
    }

    public void Show(string titleText, string contentText, string confirmText, string cancelText, AlertType alertType,
        Action<UIAlert>? confirmCallback, Action<UIAlert>? cancelCallback, TextAnchor align)
    {
        content.Text = contentText;
        content.Alignment = align;
        _confirmCallback = confirmCallback;
        _cancelCallback = cancelCallback;
        if (title) title.Text = titleText;
        if (!string.IsNullOrEmpty(confirmText)) confirm.Text = confirmText;
        if (!string.IsNullOrEmpty(cancelText)) cancel.Text = cancelText;
        // Removed first, so that a second Show on the same alert doesn't register the listeners twice.
        confirmBtn.Clicked.Remove(OnConfirm);
        cancelBtn.Clicked.Remove(OnCancel);
        confirmBtn.Clicked.Add(OnConfirm);
        cancelBtn.Clicked.Add(OnCancel);
        cancelBtn.Object.SetActive(alertType != AlertType.OneButton);
    }

    public void OnConfirm() => Answer(_confirmCallback);

    public void OnCancel() => Answer(_cancelCallback);

    void Answer(Action<UIAlert>? callback)
    {
        callback?.Invoke(this);
        CloseMe();
    }
}
