using System;
using System.IO;
using System.Threading;
using System.Threading.Tasks;
using Engine;

namespace Nimbo;

/// <summary>
/// Downloads a file in up to four attempts, which take the servers in turn and each resume where the last one broke off, until a hash is
/// wrong. An attempt is a request, then the hash check on a pool thread, then the rename; <see cref="Check"/> advances it.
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

    /// <summary>
    /// True once a whole file has failed the hash check. A server may send wrong bytes and break off, and they would spoil what the next
    /// one adds. So no further attempt resumes.
    /// </summary>
    bool _hadWrongHash;

    /// <summary>
    /// The greatest length that the partial file has had, including bytes from an earlier run, so that the progress bar never goes back
    /// and ends full.
    /// </summary>
    public override long downloadedSize => _nDownloadedSize;

    public override long downloadLastReceiveSize => _nLastDownloadedSize;

    public override bool isDone() => _bIsRequestDone || IsError;

    public override void Boot()
    {
        _nRetryCount = 0;
        _bIsRequestDone = _hadWrongHash = false;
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

    /// <summary>Ends the download as a failure. The partial file is kept for the next run.</summary>
    public override void Abort()
    {
        Finish();
        if (!isDone()) MarkError(_nNetworkErrorCode, "Aborted");
    }

    public override void Finish()
    {
        _stopHashing?.Cancel();
        // Waits for the hashing thread, which owns the file until it ends. Its result or exception is ignored.
        ((Task?)_hashing)?.ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing).GetAwaiter().GetResult();
        _req?.Abort();
        _downloadImplement?.Dispose();
        _stopHashing = null;
        _hashing = null;
        _req = null;
        _downloadImplement = null;
    }

    public string GetDownloadFileUrl() => AddressAt(GetServerPathByIndex(_nRetryCount));

    /// <summary>Index 0 is the server path, and the backups follow. The index wraps around.</summary>
    public string GetServerPathByIndex(int index)
    {
        if (downloadConfig.NimboServerBackupPaths is not { } backups) return downloadConfig.NimboServerPath;
        var place = index % (backups.Count + 1);
        return place > 0 ? backups[place - 1] : downloadConfig.NimboServerPath;
    }

    public bool NeedRetry() => _nRetryCount <= _nRetryLimit;

    public bool VerifyHash(string filePath) => File.Exists(filePath) && NimboHashCheck.Matches(filePath, downloadFile);

    void StartAttempt()
    {
        try
        {
            rawUrl = GetDownloadFileUrl();
            _hasStartedOver = false;
            if (Destination is null)
            {
                _MarkError(_nHttpErrorCode, OutsideError);
                return;
            }
            downloadFile.DownloadedPath = Destination;
            // The destination folder itself may have been a file in an earlier version.
            UpdatePlace.MakeWay(Application.PersistentPath, Destination);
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
        if (_hadWrongHash) EngineBufferDownloadHandler.Delete(Destination + EngineBufferDownloadHandler.TempEnding);
        var file = new EngineBufferDownloadHandler(Destination!, downloadFile.FileSize);
        _downloadImplement = file;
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
        // For an empty file, even the range from byte 0 is not satisfiable.
        else if (request.Error == "" || (request.Status == RangeNotSatisfiable && downloadFile.FileSize <= 0)) StartHashing(file);
        else
        {
            if (file.HasOverflowed) file.ErrorDispose();
            var errorCode = request.IsNetworkError && file.Refusal is null ? _nNetworkErrorCode : _nHttpErrorCode;
            ErrorOrRetry(errorCode, file.Refusal ?? request.Error);
        }
    }

    void StartHashing(EngineBufferDownloadHandler file)
    {
        _stopHashing = new();
        var stop = _stopHashing.Token;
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
            _hadWrongHash = true;
            _downloadImplement!.ErrorDispose();
            // The error text is the request's, and that is empty because the request succeeded.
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
