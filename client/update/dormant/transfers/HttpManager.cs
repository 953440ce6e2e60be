using System;
using System.Collections.Generic;
using System.IO;
using System.Net;
using System.Net.Http;
using System.Threading;

namespace Veltra.Framework;

using AsyncTask = System.Threading.Tasks.Task;

/// <summary>Downloads over HTTP, and sends forms.</summary>
public sealed partial class HttpManager : Singleton<HttpManager>
{
    public interface DownloadCallback
    {
        /// <param name="length">In bytes; -1 when the server doesn't report it.</param>
        /// <param name="continueFileStream">The caller's file, at the place where the bytes belong.</param>
        void OnPrepare(long length, FileStream? continueFileStream, object? param);

        void OnProcess(byte[] buffer, object? param);
        void OnComplate(object? param);
        void OnError(object? param, Exception e);
    }

    HttpManager() { }

    public void BeginDownload(string url, DownloadCallback callback, object? param) => BeginDownload(url, callback, null, param);

    /// <summary>The callbacks run on pool threads.</summary>
    /// <param name="continueFileStream">What has arrived of the file already: only the rest is requested.</param>
    public void BeginDownload(string url, DownloadCallback callback, FileStream? continueFileStream, object? param) => AsyncTask.Run(async () =>
    {
        try
        {
            using var stop = new CancellationTokenSource();
            var from = continueFileStream?.Seek(0, SeekOrigin.End);
            using var response = await StreamingGet.Open(url, stop, from);
            if (response.StatusCode == HttpStatusCode.RequestedRangeNotSatisfiable)
            {
                callback.OnPrepare(0, continueFileStream, param);
                callback.OnComplate(param);
                return;
            }
            // Some servers ignore the range and send the whole file.
            if (response.StatusCode != HttpStatusCode.PartialContent) continueFileStream?.SetLength(0);
            callback.OnPrepare(response.Content.Headers.ContentLength ?? -1, continueFileStream, param);
            using var body = await response.Content.ReadAsStreamAsync();
            await StreamingGet.Read(body, new byte[BufferSize], stop, bytes => callback.OnProcess(bytes, param));
            callback.OnComplate(param);
        }
        catch (Exception e)
        {
            callback.OnError(param, e);
        }
    });

    /// <summary>Blocks until the file has arrived. False, with the reason, when it didn't arrive whole.</summary>
    /// <param name="byteBuffer">Gets the bytes when there is no file stream.</param>
    /// <param name="fileStream">Gets the bytes, and is closed in any case.</param>
    public bool Download(string url, out Exception? error, out List<byte> byteBuffer, FileStream? fileStream)
    {
        var bytes = byteBuffer = [];
        using (fileStream)
        {
            try
            {
                // On a pool thread: blocking on it can't then stop its own continuation.
                AsyncTask.Run(() => Read(url, piece =>
                {
                    if (fileStream is null) bytes.AddRange(piece);
                    else fileStream.Write(piece);
                })).GetAwaiter().GetResult();
                error = null;
            }
            catch (HttpIOException e) when (e.HttpRequestError == HttpRequestError.ResponseEnded)
            {
                error = new Exception("not complete", e);
            }
            catch (Exception e)
            {
                error = e;
            }
        }
        return error is null;
    }

    static async AsyncTask Read(string url, Action<byte[]> process)
    {
        using var stop = new CancellationTokenSource();
        using var response = await StreamingGet.Open(url, stop);
        using var body = await response.Content.ReadAsStreamAsync();
        await StreamingGet.Read(body, new byte[BufferSize], stop, process);
    }
}
