using System;
using Engine;
using Engine.UI;

namespace KZ;

/// <summary>
/// The host's side of the scene "gallery/base-views". Like a game state, it gives the <see cref="UIManager"/> a canvas and ticks
/// it, which the alerts need. A script fills the lists.
/// </summary>
public sealed class ViewsGallery : ScriptComponent
{
    public UILuaView lists = null!;
    public Label answer = null!, fault = null!;

    int _faults;

    // By now the launcher beside it has opened the bundles and started the scripts.
    protected override void StartStep()
    {
        Log.Received += ShowFault;
        UIManager.getInstance.OnEnterLevel(UIManager.getInstance.CreateCanvas("Gallery")!);
        lists.Object.SetActive(true);
        GalleryScripts.Open(lists);
    }

    protected override void FrameStep() => UIManager.getInstance.TickUIMgr(Time.Delta);

    protected override void DestroyStep() => Log.Received -= ShowFault;

    [Message]
    void OpenOne() => UIAlert.Show(LocalizationHelper.GetLocalDict("_MONEY_NOTENOUGH"), UIAlert.AlertType.OneButton, Tell("OK"),
        titleText: "The lantern stall", align: TextAnchor.MiddleCenter);

    [Message]
    void OpenTwo() => UIAlert.Show("Send your wish out over the lake?", UIAlert.AlertType.TwoButton, Tell("let it fly"), Tell("keep it"),
        "Your wish", "Let it fly", "Keep it", TextAnchor.MiddleCenter);

    [Message]
    void OpenBoth()
    {
        OpenTwo();
        // Moved aside, or the second alert would cover the first completely.
        UIManager.getInstance.GetUIInst(UITypes._UI_ALERT)!.Transform.Find("Card")!.LocalPosition += new Vector3(-90, 130, 0);
        OpenOne();
    }

    Action<UIAlert> Tell(string what) => _ => answer.Text = $"Answer: {what}";

    void ShowFault(string text, string stack, LogKind kind)
    {
        if (kind == LogKind.Exception) MainThread.Post(() => fault.Text = $"Error {++_faults} in the log: {text.Split('\n')[0]}");
    }
}
