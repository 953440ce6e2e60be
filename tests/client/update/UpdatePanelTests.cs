/*
 * Shows the sample's update panel and checks its labels, progress bar and question without a real
 * update. Progress comes from the shared download queue, filled with Transfer objects whose
 * received bytes a test sets by hand; errors come as events through KZSysEventMgr. Play ticks the
 * queue and steps the game, after which Lines reads what the player would see. The constructor has
 * to start the game before it fetches the queue and opens the panel.
 */
using System;
using System.Linq;
using Engine;
using Engine.UI;
using KZ;
using Nimbo;
using Xunit;

namespace Tests;

/// <summary>The update panel of the sample's start screen, with no update behind it.</summary>
public sealed class UpdatePanelTests : IClassFixture<SamplePackage>, IDisposable
{
    readonly TestGame _game;
    readonly NimboDownloadHandler _queue;
    UIHotUpdater _panel;

    public UpdatePanelTests(SamplePackage sample)
    {
        _game = new(options => options with { Package = sample.File });
        _queue = NimboBusMgr.getInstance.downloadService;
        _panel = Open();
    }

    string[] Lines
    {
        get
        {
            Label[] labels = [_panel.uiTotalSize, _panel.uiTotalPercent, _panel.uiDownloadSpeed];
            // Hidden labels are left out, so the waiting panel gives one line and the downloading
            // one three, with the percentage at index 1.
            return [.. labels.Where(label => label.Object.ActiveInScene).Select(label => label.Text)];
        }
    }

    public void Dispose() => _game.Dispose();

    [Fact]
    public void It_waits_and_then_follows_the_download_beyond_32_bits_but_not_beyond_100_percent()
    {
        Play(8);
        Assert.Equal(["Looking for updates..."], Lines);

        Transfer[] transfers = [new(), new()];
        foreach (var transfer in transfers) _queue.AddWaitDownloaderBackend(transfer);
        Play(1);
        _queue.AddWaitDownloaderBackendOPDone();
        Play(6);
        Assert.Equal(["0.00 KB/3072.00 MB", "Downloading  0%", "0.00 KB/s"], Lines);

        // 1536 MB and 768 MB make 2304 of 3072 MB, or 75%.
        transfers[0].Received = Transfer.Size;
        transfers[1].Received = Transfer.Size / 2;
        Play(30);
        Assert.Equal(["2304.00 MB/3072.00 MB", "Downloading  75%", "2304.00 MB/s"], Lines);
        Assert.Equal(0.75f, _panel.uiProgressBar.Value);

        // The total is now 4608 of 3072 MB, which would be 150%. The factor is a long because the
        // product doesn't fit into an int.
        transfers[1].Received = Transfer.Size * 2L;
        Play(6);
        Assert.Equal(("Downloading  100%", 1f), (Lines[1], _panel.uiProgressBar.Value));
    }

    [Theory]
    [InlineData("no available server", true, 1)]
    [InlineData("no available server", false, 0)]
    [InlineData("Index File Failed", true, 0)]
    public void An_error_is_retried_or_ends_the_game_also_on_a_later_start_screen(string error, bool confirms, int retries)
    {
        // Replaces the constructor's panel with a second one, so that the error has to reach a
        // screen opened later and be handled once.
        SceneObject.DestroyNow(_panel.Transform.Root.Object);
        _panel = Open();
        int retried = 0;
        KZSysEventMgr.RegEvent(KZSysEventType.HOT_UPDATE_REACTIVE, _ => retried++);
        KZSysEventMgr.PushEvent(KZSysEventType.HOT_UPDATE_NET_ERROR, new() { strParam1 = error });

        var question = _panel.uiConfirmPanel;
        Assert.Contains(error, question.confirmText.Text);
        if (confirms) question.OnClickConfirm();
        else question.OnClickCancel();
        // A retry and the end of the game exclude each other: confirming retries after "no
        // available server" but quits after "Index File Failed".
        Assert.Equal((retries, retries == 0), (retried, Application.IsQuitting));
    }

    static UIHotUpdater Open()
    {
        var screen = SceneObject.Copy(KZGameBooterV2.LoadDefaultBundle()!.Template(KZGameBooterV2.UI_STARTGAME_NAME)).Get<UIStartGame>()!;
        SceneObject.KeepAcrossScenes(screen);
        // The start screen's own script is switched off and the updater's object is switched on by
        // hand, so the panel runs without the screen's usual course.
        screen.Enabled = false;
        screen.hotUpdater!.SetActive(true);
        return screen.hotUpdater.Get<UIHotUpdater>()!;
    }

    /// <summary>Plays frames that are so short that the splash doesn't end.</summary>
    void Play(int frames)
    {
        _queue.Tick(0);
        _game.Step(frames);
    }

    /// <summary>
    /// Boot does nothing and isDone stays false, so a transfer remains in progress and Received
    /// alone moves the display. The random path keeps the two transfers from being the same file.
    /// </summary>
    sealed class Transfer() : NimboFileDownloader(new() { NimBoFilePath = Guid.NewGuid().ToString(), FileSize = Size }, new())
    {
        // 1610612736 bytes still fit into an int, but the sum of two such transfers doesn't, which
        // is what puts the total beyond 32 bits.
        public const int Size = 1536 << 20;

        public long Received;

        public override long downloadedSize => Received;
        public override long downloadLastReceiveSize => 0;

        public override bool isDone() => false;
        public override void Boot() { }
        public override void Abort() { }
        public override void Finish() { }
    }
}
