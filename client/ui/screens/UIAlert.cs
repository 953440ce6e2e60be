using System;
using Engine;
using Engine.UI;

namespace KZ;

/// <summary>A message to confirm, or to confirm or cancel. An answer calls back at once and closes it at the manager's next tick.</summary>
public sealed class UIAlert : IUIBase
{
    public enum AlertType { OneButton = 1, TwoButton = 2 }

    public Label? title;
    public Label content = null!, confirm = null!, cancel = null!;
    public Button confirmBtn = null!, cancelBtn = null!;

    Action<UIAlert>? _confirmCallback, _cancelCallback;

    /// <summary>Opens an alert inside the call, over those that are open. A button without a text keeps that of the template.</summary>
    public static void Show(string contentText, AlertType alertType, Action<UIAlert>? confirmCallback = null, Action<UIAlert>? cancelCallback = null,
        string titleText = "", string confirmText = "", string cancelText = "", TextAnchor align = TextAnchor.UpperLeft)
    {
        if (UIManager.PushUI(UITypes._UI_ALERT, isDirect: true) is UIAlert alert)
            alert.Show(titleText, contentText, confirmText, cancelText, alertType, confirmCallback, cancelCallback, align);
    }

    public void Show(string titleText, string contentText, string confirmText, string cancelText, AlertType alertType,
        Action<UIAlert>? confirmCallback, Action<UIAlert>? cancelCallback, TextAnchor align)
    {
        (content.Text, content.Alignment) = (contentText, align);
        (_confirmCallback, _cancelCallback) = (confirmCallback, cancelCallback);
        if (title) title.Text = titleText;
        if (!string.IsNullOrEmpty(confirmText)) confirm.Text = confirmText;
        if (!string.IsNullOrEmpty(cancelText)) cancel.Text = cancelText;
        // An alert that is filled again must still answer once.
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
