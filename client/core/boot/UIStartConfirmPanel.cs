/*
 * Asks one question at a time: SetConfirm shows the panel and stores both callbacks, and a click
 * message or the Escape key leads to Answer, which runs the matching one.
 */
using System;
using Engine;
using Engine.UI;

namespace KZ;

/// <summary>The start screen's confirm-or-cancel question. The back key cancels.</summary>
public sealed class UIStartConfirmPanel : ScriptComponent
{
    public Button? buttonConfirm, buttonCancel;
    public Label confirmText = null!;

    Action? s_confirmAction, s_cancelAction;

    public void SetConfirm(string text, Action? confirm, Action? cancel)
    {
        Object.SetActive(true);
        confirmText.Text = text;
        s_confirmAction = confirm;
        s_cancelAction = cancel;
    }

    [Message] public void OnClickConfirm() => Answer(s_confirmAction);

    [Message] public void OnClickCancel() => Answer(s_cancelAction);

    protected override void FrameStep()
    {
        if (Input.WentDown(KeyCode.Escape)) OnClickCancel();
    }

    void Answer(Action? action)
    {
        // Hidden first, so an action that calls SetConfirm again leaves its new question visible.
        Object.SetActive(false);
        action?.Invoke();
    }
}
