using System;
using System.IO;
using System.Net.Http.Headers;
using System.Threading.Tasks;
using Engine;
using KZ;

namespace Nimbo;

/// <summary>
/// Appends a response's body to the partial file "NAME.temp" beside the destination. Only <see cref="Commit"/> renames the file, so every
/// file under its final name has been verified.
/// </summary>
public sealed class EngineBufferDownloadHandler : DownloadHandler
{
    internal const string TempEnding = ".temp";

    /// <summary>Shared by all handlers: chunks arrive on the main thread, and each is written before the next arrives.</summary>
    [Lasting("A scratch buffer")]
    static readonly byte[] s_buffer = new byte[200 << 10];

    readonly string m_SavePath;
    readonly long _size;
    FileStream? fs;

    /// <param name="size">The expected size of the whole file; 0 or less when it is unknown.</param>
    public EngineBufferDownloadHandler(string filePath, long size = 0) : base(s_buffer)
    {
        m_SavePath = filePath.Replace('\\', '/');
        _size = size;
        var slash = m_SavePath.LastIndexOf('/');
        dirPath = m_SavePath[..slash];
        fileName = m_SavePath[(slash + 1)..];
        if (!Directory.Exists(dirPath)) Disk.Current.CreateFolder(dirPath);
        if (size > 0 && new FileInfo(TempFilePath) is { Exists: true } partial && partial.Length > size) Delete(TempFilePath);
        fs = Disk.Current.Open(TempFilePath, FileMode.OpenOrCreate);
        downloadedFileLen = fs.Seek(0, SeekOrigin.End);
    }

    public event Action<long>? eventTotalLength, eventContentLength;
    public event Action<float>? eventProgress;
    public event Action<string>? eventComplete;

    /// <summary>0 unless the server has sent a content length.</summary>
    public long totalFileLen { get; private set; }

    /// <summary>The length of the partial file.</summary>
    public long downloadedFileLen { get; private set; }

    public string fileName { get; }
    public string dirPath { get; }

    internal string TempFilePath => m_SavePath + TempEnding;

    /// <summary>Why this handler stopped the transfer; null if it didn't.</summary>
    internal string? Refusal { get; private set; }

    /// <summary>True when the server sent more than the expected size. The bytes received so far then belong to another file too.</summary>
    internal bool HasOverflowed { get; private set; }

    /// <summary>Throws when the buffered bytes can't be written.</summary>
    public void CloseStream()
    {
        var stream = fs;
        fs = null;
        stream?.Dispose();
    }

    public override void Dispose()
    {
        try { CloseStream(); }
        catch (IOException e) { Log.Warning($"{TempFilePath}: {e.Message}"); }
    }

    /// <summary>Also deletes the partial file.</summary>
    public void ErrorDispose()
    {
        Dispose();
        Delete(TempFilePath);
    }

    /// <summary>
    /// Deletes a file if it exists. The system frees a file's space when its last handle closes, which takes longer than a frame for a
    /// large one. So a large file is held open during the delete, and closed on a pool thread.
    /// </summary>
    internal static void Delete(string path)
    {
        if (new FileInfo(path) is not { Exists: true } file) return;
        var held = file.Length < 1 << 20 ? null : File.OpenHandle(path, share: FileShare.ReadWrite | FileShare.Delete);
        try { Disk.Current.Delete(path); }
        finally
        {
            if (held is not null) Task.Run(held.Dispose);
        }
    }

    /// <summary>Flushes the file to disk and closes it. That is slow, so don't call it on the main thread.</summary>
    internal void Seal()
    {
        fs!.Flush(flushToDisk: true);
        CloseStream();
    }

    internal void Commit()
    {
        Disk.Current.Move(TempFilePath, m_SavePath);
        eventComplete?.Invoke(m_SavePath);
    }

    protected override bool ReceiveHead(WebRequest request)
    {
        if (request.Status == 200)
        {
            // A server without range support sends the whole file.
            if (downloadedFileLen > 0)
            {
                downloadedFileLen = 0;
                fs!.SetLength(0);
            }
            return true;
        }
        if (request.Status != 206) return Refuse($"Expected a file, found HTTP {request.Status}");
        var range = request.Header("Content-Range");
        if (ContentRangeHeaderValue.TryParse(range, out var sent) && sent.From == downloadedFileLen) return true;
        return Refuse($"Expected the bytes from {downloadedFileLen} on, found '{range}'");
    }

    protected override void ReceiveContentLength(long contentLength)
    {
        totalFileLen = downloadedFileLen + contentLength;
        eventTotalLength?.Invoke(totalFileLen);
        eventContentLength?.Invoke(contentLength);
    }

    protected override bool ReceiveData(byte[] data, int dataLength)
    {
        HasOverflowed = _size > 0 && downloadedFileLen + dataLength > _size;
        if (HasOverflowed) return Refuse($"Expected {_size} bytes, found more");
        fs!.Write(data, 0, dataLength);
        downloadedFileLen += dataLength;
        eventProgress?.Invoke(totalFileLen > 0 ? (float)downloadedFileLen / totalFileLen : 0);
        return true;
    }

    protected override void CompleteContent() => fs!.Flush();

    bool Refuse(string reason)
    {
        Refusal = reason;
        return false;
    }
}
