using System;
using System.IO;
using System.Threading;
using System.Threading.Tasks;
using Engine;

namespace Nimbo;

/// <summary>
/// Fetches a file in up to four attempts, which take the servers in turn and each go on where the one before broke off.
/// An attempt is a request, then the hash check on a pool thread, then the rename; <see cref="Check"/> moves it on.
/// </summary>
public sealed class NimboFileDownloaderEngineWebRequest(NimboFile downloadFile, NimboDownloadPackageSharedConfig downloadConfig)
    : NimboFileDownloader(downloadFile, downloadConfig)
{
    const int _nRetryLimit = 2, _nTimeoutSecond = 60, _nNetworkErrorCode = -2, _nHttpErrorCode = -3, RangeNotSatisfiable = 416;

    EngineBufferDownloadHandler? _downloadImplement;
    WebRequest? _req;
    Task<bool>? _hashing;
    CancellationTokenSource? _stopHashing;
    long _nDownloadedSize, _nLastDownloadedSize;
    int _nRetryCount;
    bool _bIsRequestDone, _hasStartedOver;

    /// <summary>The most that it has had of the file, with what an earlier run left: the bar neither goes back nor ends short.</summary>
    public override long downloadedSize => _nDownloadedSize;

    public override long downloadLastReceiveSize => _nLastDownloadedSize;

    public override bool isDone() => _bIsRequestDone || IsError;

    public override void Boot()
    {
        (_nRetryCount, _bIsRequestDone) = (0, false);
        MarkError(0, "");
        StartAttempt();
    }

    public override void Check(float dt)
    {
        var held = _downloadImplement?.downloadedFileLen ?? 0;
        _fPercent = _hashing is not null ? 1 : _req?.Progress ?? 0;
        _nLastDownloadedSize = held - _nDownloadedSize;
        _nDownloadedSize = Math.Max(_nDownloadedSize, held);
        try
        {
            if (_hashing is { IsCompleted: true }) TakeHash(_hashing.GetAwaiter().GetResult());
            else if (_hashing is null && _req is { IsDone: true }) TakeAnswer(_req, _downloadImplement!);
        }
        catch (Exception e)
        {
            ErrorOrRetry(_nHttpErrorCode, e.Message);
        }
    }

    /// <summary>Ends it as a failure. The partial file stays for the next run.</summary>
    public override void Abort()
    {
        Finish();
        if (!isDone()) MarkError(_nNetworkErrorCode, "Aborted");
    }

    public override void Finish()
    {
        _stopHashing?.Cancel();
        // Until it has ended, the file is the other thread's. What it found or raised matters no more.
        ((Task?)_hashing)?.ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing).GetAwaiter().GetResult();
        _req?.Abort();
        _downloadImplement?.Dispose();
        (_stopHashing, _hashing, _req, _downloadImplement) = (null, null, null, null);
    }

    public string GetDownloadFileUrl() => AddressAt(GetServerPathByIndex(_nRetryCount));

    /// <summary>The server path, then each backup, then all over again.</summary>
    public string GetServerPathByIndex(int index) =>
        downloadConfig.NimboServerBackupPaths is { } backups && index % (backups.Count + 1) is > 0 and var place ? backups[place - 1] : downloadConfig.NimboServerPath;

    public bool NeedRetry() => _nRetryCount <= _nRetryLimit;

    public bool VerifyHash(string filePath) => File.Exists(filePath) && NimboHashCheck.Matches(filePath, downloadFile);

    void StartAttempt()
    {
        try
        {
            (rawUrl, _hasStartedOver) = (GetDownloadFileUrl(), false);
            if (Destination is null)
            {
                _MarkError(_nHttpErrorCode, OutsideError);
                return;
            }
            downloadFile.DownloadedPath = Destination;
            EngineBufferDownloadHandler.Delete(Destination);
            StartRequest();
        }
        catch (Exception e)
        {
            ErrorOrRetry(_nHttpErrorCode, e.Message);
        }
    }

    void StartRequest()
    {
        Finish();
        var file = _downloadImplement = new(Destination!, downloadFile.FileSize);
        if (downloadFile.FileSize > 0 && file.downloadedFileLen == downloadFile.FileSize) StartHashing(file);
        else
        {
            _req = new(rawUrl, file) { SilenceTimeout = _nTimeoutSecond, SecureOnly = true };
            _req.SetHeader("Range", $"bytes={file.downloadedFileLen}-");
            _req.Send();
        }
    }

    void TakeAnswer(WebRequest request, EngineBufferDownloadHandler file)
    {
        if (request.Status == RangeNotSatisfiable && !_hasStartedOver)
        {
            _hasStartedOver = true;
            file.ErrorDispose();
            StartRequest();
        }
        // An empty file has no byte 0 to send from.
        else if (request.Error == "" || request.Status == RangeNotSatisfiable && downloadFile.FileSize <= 0) StartHashing(file);
        else
        {
            if (file.HasOverflowed) file.ErrorDispose();
            ErrorOrRetry(request.IsNetworkError && file.Refusal is null ? _nNetworkErrorCode : _nHttpErrorCode, file.Refusal ?? request.Error);
        }
    }

    void StartHashing(EngineBufferDownloadHandler file)
    {
        var stop = (_stopHashing = new()).Token;
        _hashing = Task.Run(() =>
        {
            file.Seal();
            return NimboHashCheck.Matches(file.TempFilePath, downloadFile, stop);
        }, stop);
    }

    void TakeHash(bool matches)
    {
        if (matches)
        {
            _downloadImplement!.Commit();
            _bIsRequestDone = true;
            Log.Line($"downloaded {Destination} {_req?.ReceivedBytes ?? 0}");
            Finish();
        }
        else
        {
            Log.Error($"Download {Destination} hash error.");
            _downloadImplement!.ErrorDispose();
            // The text is that of the request, which has none: it went well.
            ErrorOrRetry(_nHttpErrorCode, "");
        }
    }

    void ErrorOrRetry(int errorCode, string errorString)
    {
        if (NeedRetry())
        {
            _nRetryCount++;
            StartAttempt();
            return;
        }
        try { _downloadImplement?.ErrorDispose(); }
        catch (Exception e) { ErrorString(e.Message); }
        Finish();
        _MarkError(errorCode, errorString);
    }

    void _MarkError(int errorCode, string errorString)
    {
        MarkError(errorCode, errorString);
        Log.Error($"download [{Http.Shown(rawUrl)}] error code:{errorCode} msg:{errorString}");
    }
}
