/*
 * Shows a notice when the event bus asks for one, and runs the callback that belongs to the
 * pressed button. CreateStep registers the handlers under _evtObj, and DestroyStep removes them
 * through that same holder. A NOTICE_SET_BUTTON event can replace the button texts, which then
 * last until the next answer. OpenOne and OpenTwo share Open for the layout and message, then
 * store the callbacks that Answer receives.
 */
using System;
using System.Collections.Generic;
using Engine;
using Engine.UI;

namespace KZ;

/// <summary>A message with one or two buttons, drawn on top of everything. The event bus opens it, so it works without scripts.</summary>
public sealed class UILaunchNotice : ScriptComponent
{
    public SceneObject oneButtonLayout = null!, twoButtonLayout = null!;
    public Label confirmText = null!;
    public Button? yesButton, noButton, okButton;

    /// <summary>Indents the message.</summary>
    public bool isInsertEmptyGap = true;

    readonly KZSysEvtObj _evtObj = new();

    /// <summary>The buttons' original texts, which are restored after each answer.</summary>
    readonly Dictionary<Label, string> buttonTexts = [];

    Action? cbYes, cbNo, cbOk;

    protected override void CreateStep()
    {
        Log.Line("UILaunchNotice Awake()");
        KZSysEventMgr.RegEvent(KZSysEventType.NOTICE_SET_BUTTON, SetButtons, _evtObj);
        KZSysEventMgr.RegEvent(KZSysEventType.NOTICE_OPEN_ONE, OpenOne, _evtObj);
        KZSysEventMgr.RegEvent(KZSysEventType.NOTICE_OPEN_TWO, OpenTwo, _evtObj);
        // The lambdas read the callback fields at the click, so a later open event replaces the
        // action without adding another listener.
        if (okButton) okButton.Clicked.Add(() => Answer(cbOk));
        if (yesButton) yesButton.Clicked.Add(() => Answer(cbYes));
        if (noButton) noButton.Clicked.Add(() => Answer(cbNo));
        // The event bus holds the handlers, so they can still be called while the object is
        // inactive, and Open activates it again.
        Object.SetActive(false);
    }

    protected override void DestroyStep() => KZSysEventMgr.UnRegByHolder(_evtObj);

    void SetButtons(KZSysEventCtx? ctx)
    {
        _SetButtonText(okButton, ctx!.strParam1);
        _SetButtonText(noButton, ctx.strParam2);
        _SetButtonText(yesButton, ctx.strParam3);
    }

    void OpenOne(KZSysEventCtx? ctx)
    {
        Open(ctx!, twoButtons: false);
        cbOk = ctx!.cbParam1;
    }

    void OpenTwo(KZSysEventCtx? ctx)
    {
        Open(ctx!, twoButtons: true);
        cbYes = ctx!.cbParam1;
        cbNo = ctx.cbParam2;
    }

    void Open(KZSysEventCtx ctx, bool twoButtons)
    {
        Object.SetActive(true);
        oneButtonLayout.SetActive(!twoButtons);
        twoButtonLayout.SetActive(twoButtons);
        // With "5" as strParam2, "Get {0} MB" becomes "Get 5 MB", while "Size: " has no
        // placeholder and becomes "Size: 5".
        var text = _GetLocString(ctx.strParam1);
        // Not string.Format: a stray brace in a translation would throw and block the download that waits for the answer.
        if (!string.IsNullOrEmpty(ctx.strParam2))
            text = text.Contains("{0}") ? text.Replace("{0}", ctx.strParam2) : text + ctx.strParam2;
        confirmText.Text = isInsertEmptyGap ? "   " + text : text;
    }

    void _SetButtonText(Button? button, string text)
    {
        var label = button ? button.Object.GetBelow<Label>(inactive: true) : null;
        if (!label)
        {
            Log.Error("btn is null _SetButtonText");
            return;
        }
        // TryAdd keeps the first text seen, so a second change before an answer can't replace the
        // original with an already changed text.
        buttonTexts.TryAdd(label, label.Text);
        if (!string.IsNullOrEmpty(text)) label.Text = _GetLocString(text);
    }

    string _GetLocString(string text)
    {
        var localization = Get<KZLocalizationPicker>();
        return localization ? localization.GetLocalString(text) : text;
    }

    void Answer(Action? action)
    {
        action?.Invoke();
        Object.SetActive(false);
        foreach (var (label, text) in buttonTexts) label.Text = text;
    }
}
