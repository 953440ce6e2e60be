using System;
using System.IO;
using System.Threading;
using System.Threading.Tasks;
using Engine;

namespace Nimbo;

/// <summary>
/// A downloader that runs on its own thread, and writes and resumes the destination file directly. It checks only the size; the hash
/// check is started separately. Each <see cref="Boot"/> takes the next server.
/// </summary>
public sealed partial class NimboWebRequestImpl(NimboFile downloadFile, NimboDownloadPackageSharedConfig downloadConfig)
    : NimboFileDownloader(downloadFile, downloadConfig)
{
    const int MostAttempts = 5, GaveUp = -1, Unreadable = -2;

    CancellationTokenSource _stop = new();
    Task _work = Task.CompletedTask;
    volatile bool _bIsDone;
    long _nTotalReceived, _nLastReceived;
    int _nRetryCount;

    /// <summary>
    /// The number of attempts that delivered a wrong file. Progress resets the retry count only to this number; otherwise a wrong file
    /// would be retried for ever.
    /// </summary>
    int _nMismatches;

    /// <summary>The index of the backup server to use next; -1 for the server path.</summary>
    int _nUrlSwitchState = -1;

    public override long downloadedSize => _nTotalReceived;
    public override long downloadLastReceiveSize => _nLastReceived;

    bool HasServerLeft => _nUrlSwitchState < (downloadConfig.NimboServerBackupPaths?.Count ?? 0);

    public override float Percent() => Math.Min((float)_nTotalReceived / Math.Max(downloadFile.FileSize, 1), 1);

    public override bool isDone() => _bIsDone;

    public override void Boot()
    {
        _MarkBoot();
        _StartWebClient();
    }

    public override void ResetStatus() => _nUrlSwitchState = -1;

    public override void Abort() => Finish();

    public override void Finish()
    {
        _stop.Cancel();
        _work.Wait();
    }

    public void _StartWebClient() => Start(TaskCreationOptions.LongRunning, () =>
    {
        _nRetryCount = _nMismatches = 0;
        Download();
    });

    /// <summary>False when no backup server is left.</summary>
    public bool _RetryDownload()
    {
        Finish();
        if (downloadConfig.NimboServerBackupPaths is null || !HasServerLeft) return false;
        _StartWebClient();
        return true;
    }

    /// <summary>
    /// Checks the destination's hash on its own thread, and downloads the file again from the server path when it is wrong.
    /// </summary>
    public void _StartVerifySync() => Start(TaskCreationOptions.LongRunning, Verify);

    /// <summary>The same on a pool thread.</summary>
    public void _StartVerifyAsync() => Start(TaskCreationOptions.None, Verify);

    static void _InnerLogError(string text) => Log.Error($"_NimboWebRequestImpl ---- error {text}");

    void Start(TaskCreationOptions where, Action work)
    {
        Finish();
        MarkError(0, "");
        _stop = new();
        _bIsDone = false;
        if (Destination is null) Fail(OutsideError);
        else _work = Task.Factory.StartNew(() =>
        {
            try { work(); }
            catch (Exception e)
            {
                if (!_stop.IsCancellationRequested) Fail(e.Message);
            }
        }, CancellationToken.None, where, TaskScheduler.Default);
    }

    void Verify()
    {
        var errorCode = GaveUp;
        try
        {
            if (!File.Exists(Destination)) _InnerLogError($"{Destination} should be exist");
            else if (NimboHashCheck.Matches(Destination, downloadFile, _stop.Token))
            {
                _nTotalReceived = new FileInfo(Destination).Length;
                MarkDone();
                return;
            }
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            _InnerLogError(e.Message);
            errorCode = Unreadable;
        }
        DeleteFile();
        _nRetryCount = ++_nMismatches;
        ResetStatus();
        if (_nRetryCount < MostAttempts) Download();
        else _MarkError(errorCode, "The file never passed its hash check");
    }

    void DeleteFile()
    {
        _nTotalReceived = _nLastReceived = 0;
        if (File.Exists(Destination)) Disk.Current.Delete(Destination);
    }

    void Fail(string reason)
    {
        Log.Error(reason);
        _MarkError(GaveUp, reason);
    }

    void _MarkError(int errorCode, string reason)
    {
        Log.Error($"Download mark error:{errorCode}");
        MarkError(errorCode, reason);
        MarkDone();
    }

    void MarkDone()
    {
        _MarkDone();
        _bIsDone = true;
    }
}
