using System;
using System.IO;
using System.Net.Http.Headers;
using System.Threading.Tasks;
using Engine;
using KZ;

namespace Nimbo;

/// <summary>
/// Continues the partial file beside a destination, "NAME.temp", with the body of an answer. The file gets its name only by
/// <see cref="Commit"/>, so whatever stands under a final name has been checked.
/// </summary>
public sealed class EngineBufferDownloadHandler : DownloadHandler
{
    internal const string TempEnding = ".temp";

    /// <summary>One for all: pieces arrive on the main thread, and each is written before the next comes.</summary>
    [Lasting("A scratch buffer")]
    static readonly byte[] s_buffer = new byte[200 << 10];

    readonly string m_SavePath;
    readonly long _size;
    FileStream? fs;

    /// <param name="size">What the whole file should have; 0 or less when that is unknown.</param>
    public EngineBufferDownloadHandler(string filePath, long size = 0) : base(s_buffer)
    {
        (m_SavePath, _size) = (filePath.Replace('\\', '/'), size);
        var slash = m_SavePath.LastIndexOf('/');
        (dirPath, fileName) = (m_SavePath[..slash], m_SavePath[(slash + 1)..]);
        if (!Directory.Exists(dirPath)) Disk.Current.CreateFolder(dirPath);
        if (size > 0 && new FileInfo(TempFilePath) is { Exists: true } partial && partial.Length > size) Delete(TempFilePath);
        fs = Disk.Current.Open(TempFilePath, FileMode.OpenOrCreate);
        downloadedFileLen = fs.Seek(0, SeekOrigin.End);
    }

    public event Action<long>? eventTotalLength, eventContentLength;
    public event Action<float>? eventProgress;
    public event Action<string>? eventComplete;

    /// <summary>0 unless the server has named a length.</summary>
    public long totalFileLen { get; private set; }

    /// <summary>The length of the partial file.</summary>
    public long downloadedFileLen { get; private set; }

    public string fileName { get; }
    public string dirPath { get; }

    internal string TempFilePath => m_SavePath + TempEnding;

    /// <summary>Why it has stopped the transfer.</summary>
    internal string? Refusal { get; private set; }

    /// <summary>The server has sent more than the file can have: what came before that is of another file too.</summary>
    internal bool HasOverflowed { get; private set; }

    /// <summary>Raises when what is still buffered can't be written.</summary>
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
    /// Deletes a file if it is there. Freeing a large one takes longer than a frame may, and falls to whoever closes it last:
    /// so it is held open meanwhile, and closed on another thread.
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

    /// <summary>Closes the file once its bytes are really on the disk. That takes long, so it is left to another thread.</summary>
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
            // A server that knows no ranges sends all from the start.
            if (downloadedFileLen > 0) fs!.SetLength(downloadedFileLen = 0);
            return true;
        }
        if (request.Status != 206) return Refuse($"Expected a file, found HTTP {request.Status}");
        var range = request.Header("Content-Range");
        return ContentRangeHeaderValue.TryParse(range, out var sent) && sent.From == downloadedFileLen
            || Refuse($"Expected the bytes from {downloadedFileLen} on, found '{range}'");
    }

    protected override void ReceiveContentLength(long contentLength)
    {
        totalFileLen = downloadedFileLen + contentLength;
        eventTotalLength?.Invoke(totalFileLen);
        eventContentLength?.Invoke(contentLength);
    }

    protected override bool ReceiveData(byte[] data, int dataLength)
    {
        if (HasOverflowed = _size > 0 && downloadedFileLen + dataLength > _size) return Refuse($"Expected {_size} bytes, found more");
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
