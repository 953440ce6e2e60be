using System;
using Engine;
using Engine.UI;
using Nimbo;

namespace KZ;

/// <summary>The start screen's update panel: shows how far the download is, and asks the player what to do after an error.</summary>
public sealed class UIHotUpdater : ScriptComponent
{
    const int FramesBetweenRefreshes = 5;

    /// <summary>The one made last.</summary>
    public static UIHotUpdater? s_pLazyInstance;

    public Label uiTotalPercent = null!, uiDownloadSpeed = null!;

    /// <summary>Also the line that is shown until the size is known.</summary>
    public Label uiTotalSize = null!;

    public Slider uiProgressBar = null!;
    public UIStartConfirmPanel uiConfirmPanel = null!;

    /// <summary>Hidden until there is something to download.</summary>
    public SceneObject stateNode = null!;

    /// <summary>"{0}" stands for the error's text.</summary>
    public string errorStringFormat = "{0}";

    /// <summary>"{0}" stands for the percentage.</summary>
    public string calcWaitStringFormat = "", downloadStringFormat = "{0}%";

    int nTickCnt;
    float _fDelta;
    long _nDeltaCurSize, _nSpeed;
    View? _shown;

    /// <summary>All that the texts are made of, so that they are only made when it changes.</summary>
    readonly record struct View(long Done, long Total, long Speed, bool IsComparing, bool IsOffered, bool IsOpen);

    static UIHotUpdater() => Game.Ended += static () => s_pLazyInstance = null;

    public void _OnConfirm() => KZSysEventMgr.PushEvent(KZSysEventType.HOT_UPDATE_REACTIVE);

    public void _OnCancel() => Application.Quit();

    /// <summary>Puts up the log viewer, if the start's bundle has one.</summary>
    public void _CreateReporter()
    {
        try
        {
            var bundle = KZGameBooterV2.LoadDefaultBundle();
            if (bundle && bundle.LoadAsset<SceneObject>("Reporter_Plugin") is var template && template) SceneObject.KeepAcrossScenes(SceneObject.Copy(template));
        }
        catch (Exception e) { Log.Error(e.ToString()); }
    }

    protected override void CreateStep()
    {
        s_pLazyInstance = this;
        KZSysEventMgr.RegEvent(KZSysEventType.HOT_UPDATE_NET_ERROR, ShowError);
    }

    /// <summary>After a repair the same panel shows another update.</summary>
    protected override void EnableStep()
    {
        stateNode.SetActive(false);
        (nTickCnt, _fDelta, _nDeltaCurSize, _nSpeed) = (0, 0, 0, 0);
        Show(new() { IsOpen = true });
    }

    protected override void DestroyStep() => KZSysEventMgr.UnRegEvent(KZSysEventType.HOT_UPDATE_NET_ERROR, ShowError);

    protected override void FrameStep()
    {
        var queue = NimboBusMgr.getInstance.downloadService;
        long done = Math.Max(queue.totalDownloadedSize, 0);
        if ((_fDelta += Time.Delta) >= 1) (_fDelta, _nSpeed, _nDeltaCurSize) = (0, done - _nDeltaCurSize, done);
        // In every frame: the hold may be over before the next refresh.
        if (!queue.IsWaitDownload()) stateNode.SetActive(true);
        if (nTickCnt-- > 0) return;
        nTickCnt = FramesBetweenRefreshes;

        bool isComparing = HotUpdater2.GetLazyInstance is { HasWaitGross: true };
        Show(new(done, queue.totalWaitSize, _nSpeed, isComparing, stateNode.Active, KZNetWorkContext.IsOpenServer));
    }

    void Show(View view)
    {
        if (view == _shown) return;
        _shown = view;
        long total = Math.Max(view.Total, 1), percent = Math.Min(view.Done * 100 / total, 100);
        bool isWaiting = view.IsComparing || view is { Total: <= 0, IsOffered: false };
        uiTotalPercent.Text = view.IsComparing ? "" : Log.Format(downloadStringFormat, percent);
        uiTotalSize.Text = !view.IsOpen ? ""
            : isWaiting ? Log.Format(calcWaitStringFormat, percent)
            : $"{WJUtils.GetHumanString(view.Done)}/{WJUtils.GetHumanString(total)}";
        uiProgressBar.Value = view.IsComparing ? 0.01f : (float)view.Done / total;
        uiDownloadSpeed.Text = $"{WJUtils.GetHumanString(view.Speed)}/s";
    }

    void ShowError(KZSysEventCtx? ctx) =>
        uiConfirmPanel.SetConfirm(Log.Format(errorStringFormat, ctx!.strParam1), ctx.strParam1.Contains(HotUpdater2.IndexFailed) ? _OnCancel : _OnConfirm, _OnCancel);
}
