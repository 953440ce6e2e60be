using System;
using System.IO;
using System.Net;
using System.Net.Http;
using System.Threading;
using System.Threading.Tasks;
using Engine;

namespace Nimbo;

public sealed partial class NimboWebRequestImpl
{
    const int LongestWait = 10_000, Breather = 5;

    /// <summary>Makes a series of attempts at the next server.</summary>
    void Download()
    {
        var reason = "No server is left";
        if (HasServerLeft)
        {
            var server = _nUrlSwitchState < 0 ? downloadConfig.NimboServerPath : downloadConfig.NimboServerBackupPaths![_nUrlSwitchState];
            rawUrl = AddressAt(server);
            _nUrlSwitchState++;
            downloadFile.DownloadedPath = Destination;
            DeleteFile();
            while (++_nRetryCount <= MostAttempts)
            {
                if (_stop.Token.WaitHandle.WaitOne(Breather)) return;
                reason = Attempt();
                if (reason is not null) continue;
                MarkDone();
                return;
            }
        }
        _MarkError(GaveUp, reason);
    }

    /// <summary>Null when the file is complete; otherwise the reason for a retry.</summary>
    string? Attempt()
    {
        var before = _nTotalReceived;
        try
        {
            Fetch();
            if (downloadFile.FileSize <= 0 || _nTotalReceived == downloadFile.FileSize) return null;
            var mismatch = new WebException($" Download size error: {_nTotalReceived} != {downloadFile.FileSize}");
            _nMismatches++;
            DeleteFile();
            throw mismatch;
        }
        catch (WebException e)
        {
            Log.Error($"WebException:{e.Status}{e.Message} : {Http.Shown(rawUrl)}");
            if (_nTotalReceived > before) _nRetryCount = _nMismatches;
            return e.Message;
        }
    }

    void Fetch()
    {
        Disk.Current.CreateFolder(Path.GetDirectoryName(Destination)!);
        using var file = Disk.Current.Open(Destination!, FileMode.OpenOrCreate);
        _nTotalReceived = file.Seek(0, SeekOrigin.End);
        using var request = new HttpRequestMessage(HttpMethod.Get, rawUrl)
        {
            Headers = { ConnectionClose = true, Range = _nTotalReceived > 0 ? new(_nTotalReceived, null) : null },
        };
        request.Options.Set(Http.SecureOnly, true);
        using var answer = FromWeb(stop => Http.Client.SendAsync(request, HttpCompletionOption.ResponseHeadersRead, stop));
        // A server without range support sends the whole file; one that refuses the range has a different file.
        if (answer.StatusCode is HttpStatusCode.OK or HttpStatusCode.RequestedRangeNotSatisfiable)
        {
            _nTotalReceived = 0;
            file.SetLength(0);
        }
        var resumes = answer.StatusCode == HttpStatusCode.PartialContent && answer.Content.Headers.ContentRange?.From == _nTotalReceived;
        if (answer.StatusCode != HttpStatusCode.OK && !resumes)
        {
            throw new WebException(
                $" Expected the bytes from {_nTotalReceived} on, found HTTP {(int)answer.StatusCode}", WebExceptionStatus.ProtocolError);
        }

        var body = answer.Content.ReadAsStream();
        var buffer = new byte[1 << 16];
        while (downloadFile.FileSize <= 0 || _nTotalReceived <= downloadFile.FileSize)
        {
            var count = FromWeb(stop => body.ReadAsync(buffer, stop).AsTask());
            if (count <= 0) break;
            file.Write(buffer, 0, count);
            _nLastReceived = count;
            _nTotalReceived += count;
        }
        file.Flush(flushToDisk: true);
    }

    /// <summary>
    /// Runs a network step with a timeout. Its errors become <see cref="WebException"/>s, which are retried, unlike disk errors.
    /// </summary>
    T FromWeb<T>(Func<CancellationToken, Task<T>> step)
    {
        using var patience = CancellationTokenSource.CreateLinkedTokenSource(_stop.Token);
        patience.CancelAfter(LongestWait);
        try { return step(patience.Token).GetAwaiter().GetResult(); }
        catch (Exception e) when (e is HttpRequestException or IOException or OperationCanceledException && !_stop.IsCancellationRequested)
        {
            var status = patience.IsCancellationRequested ? WebExceptionStatus.Timeout : WebExceptionStatus.ReceiveFailure;
            throw new WebException($" {e.Message}", status);
        }
    }
}
