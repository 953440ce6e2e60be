/*
 * Turns each message into a pushed event or a direct call on the panel, passing callbacks that
 * write the chosen answer to the label.
 */
using System;
using Engine;
using Engine.UI;

namespace KZ;

/// <summary>Opens the launch notice and the confirm panel in each of their forms, and shows the answer.</summary>
public sealed class NoticesGallery : ScriptComponent
{
    public UIStartConfirmPanel confirmPanel = null!;
    public Label answer = null!;

    /// <summary>
    /// The text goes out with {0} unfilled; the size travels separately in strParam2.
    /// </summary>
    [Message]
    void OpenOne() => KZSysEventMgr.PushEvent(KZSysEventType.NOTICE_OPEN_ONE,
        new() { strParam1 = "New lanterns have arrived.\n{0} will be downloaded.", strParam2 = "12.40 MB", cbParam1 = Tell("OK") });

    [Message]
    void OpenTwo() => KZSysEventMgr.PushEvent(KZSysEventType.NOTICE_OPEN_TWO,
        new() { strParam1 = "Do you want to send your wish out over the lake?", cbParam1 = Tell("yes"), cbParam2 = Tell("no") });

    [Message]
    void OpenRenamed()
    {
        // The button names go ahead in their own event, because OpenTwo passes only the text and
        // callbacks.
        KZSysEventMgr.PushEvent(KZSysEventType.NOTICE_SET_BUTTON, new() { strParam2 = "Keep it", strParam3 = "Let it fly" });
        OpenTwo();
    }

    [Message]
    void OpenConfirm() =>
        confirmPanel.SetConfirm("The wind has blown your lantern out.\nLight it again?", Tell("confirmed"), Tell("cancelled"));

    /// <summary>
    /// Only builds the callback: the label changes when it is invoked, so Tell("yes") then shows
    /// "Answer: yes".
    /// </summary>
    Action Tell(string what) => () => answer.Text = $"Answer: {what}";
}
