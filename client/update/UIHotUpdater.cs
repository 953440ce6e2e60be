using System;
using Engine;
using Engine.UI;
using Nimbo;

namespace KZ;

/// <summary>The start screen's update panel: shows the download's progress, and asks the player what to do after an error.</summary>
public sealed class UIHotUpdater : ScriptComponent
{
    const int FramesBetweenRefreshes = 5;

    /// <summary>The most recently created panel, or null.</summary>
    public static UIHotUpdater? s_pLazyInstance;

    public Label uiTotalPercent = null!, uiDownloadSpeed = null!;

    /// <summary>Also shows the waiting text until the size is known.</summary>
    public Label uiTotalSize = null!;

    public Slider uiProgressBar = null!;
    public UIStartConfirmPanel uiConfirmPanel = null!;

    /// <summary>Hidden until there is something to download.</summary>
    public SceneObject stateNode = null!;

    /// <summary>"{0}" stands for the sentence that explains the error.</summary>
    public string errorStringFormat = "{0}";

    /// <summary>"{0}" stands for the percentage.</summary>
    public string calcWaitStringFormat = "", downloadStringFormat = "{0}%";

    int nTickCnt;
    float _fDelta;
    long _nDeltaCurSize, _nSpeed;
    View? _shown;

    /// <summary>The inputs of the texts. They are formatted only when these change.</summary>
    readonly record struct View(long Done, long Total, long Speed, bool IsComparing, bool IsOffered, bool IsOpen);

    static UIHotUpdater() => Game.Ended += static () => s_pLazyInstance = null;

    public void _OnConfirm() => KZSysEventMgr.PushEvent(KZSysEventType.HOT_UPDATE_REACTIVE);

    public void _OnCancel() => Application.Quit();

    /// <summary>Creates the log viewer, if the default bundle has one.</summary>
    public void _CreateReporter()
    {
        try
        {
            var bundle = KZGameBooterV2.LoadDefaultBundle();
            if (!bundle) return;
            var template = bundle.LoadAsset<SceneObject>("Reporter_Plugin");
            if (template) SceneObject.KeepAcrossScenes(SceneObject.Copy(template));
        }
        catch (Exception e) { Log.Error(e.ToString()); }
    }

    protected override void CreateStep()
    {
        s_pLazyInstance = this;
        KZSysEventMgr.RegEvent(KZSysEventType.HOT_UPDATE_NET_ERROR, ShowError);
    }

    /// <summary>Resets the panel, because it is reused for the update that follows a repair.</summary>
    protected override void EnableStep()
    {
        stateNode.SetActive(false);
        nTickCnt = 0;
        _fDelta = 0;
        _nDeltaCurSize = 0;
        _nSpeed = 0;
        Show(new() { IsOpen = true });
    }

    protected override void DestroyStep() => KZSysEventMgr.UnRegEvent(KZSysEventType.HOT_UPDATE_NET_ERROR, ShowError);

    protected override void FrameStep()
    {
        var queue = NimboBusMgr.getInstance.downloadService;
        long done = Math.Max(queue.totalDownloadedSize, 0);
        _fDelta += Time.Delta;
        if (_fDelta >= 1)
        {
            _fDelta = 0;
            _nSpeed = done - _nDeltaCurSize;
            _nDeltaCurSize = done;
        }
        // Checked in every frame, because the queue's hold may end before the next refresh.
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
        long total = Math.Max(view.Total, 1);
        long percent = Math.Min(view.Done * 100 / total, 100);
        bool isWaiting = view.IsComparing || view is { Total: <= 0, IsOffered: false };
        uiTotalPercent.Text = view.IsComparing ? "" : Log.Format(downloadStringFormat, percent);
        uiTotalSize.Text = !view.IsOpen ? ""
            : isWaiting ? Log.Format(calcWaitStringFormat, percent)
            : $"{WJUtils.GetHumanString(view.Done)}/{WJUtils.GetHumanString(total)}";
        uiProgressBar.Value = view.IsComparing ? 0.01f : (float)view.Done / total;
        uiDownloadSpeed.Text = $"{WJUtils.GetHumanString(view.Speed)}/s";
    }

    /// <summary>Shows the sentence whose key the event contains, or else the event's own text.</summary>
    void ShowError(KZSysEventCtx? ctx)
    {
        string error = ctx!.strParam1, key = ctx.strParam2;
        var localization = Get<KZLocalizationPicker>();
        string reason = localization && key != "" ? localization.GetLocalString(key) : error;
        bool isFinal = error.Contains(HotUpdater2.IndexFailed);
        uiConfirmPanel.SetConfirm(Log.Format(errorStringFormat, reason), isFinal ? _OnCancel : _OnConfirm, _OnCancel);
        uiConfirmPanel.buttonConfirm.SetActive(!isFinal);
    }
}
