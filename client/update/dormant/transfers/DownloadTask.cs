using System;
using System.IO;
using Engine;

namespace Veltra.Framework;

/// <summary>One file of a <see cref="DownloadRequest"/>. It is written by the transfer's thread and watched by the main thread.</summary>
public class DownloadTask : Task
{
    volatile bool _isError = true;
    volatile bool _isDone;

    public DownloadTask(string tag, string remotePath, string localPath, NetType netType = NetType.FTP)
    {
        Tag = tag;
        RemotePath = remotePath;
        LocalPath = localPath.Replace('\\', '/');
        NetType = netType;
    }

    public NetType NetType { get; }
    public string RemotePath { get; }
    public string LocalPath { get; }

    /// <summary>Open while the download runs.</summary>
    public FileStream? TargetFileStream { get; private set; }

    /// <summary>The expected length in bytes.</summary>
    public double MaxSize { get; set; }

    public double DownloadedSize { get; set; }

    public double Progress => MaxSize <= 0 ? 0 : DownloadedSize / MaxSize;

    /// <summary>True until the file has arrived.</summary>
    public bool IsError
    {
        get => _isError;
        set => _isError = value;
    }

    public override bool IsDone
    {
        get => _isDone;
        set => _isDone = value;
    }

    /// <summary>Gets the content when all of it has arrived, and throws when it isn't what it should be.</summary>
    internal Action<Stream>? Check { get; init; }

    /// <summary>The content is collected in this file and renamed at the end.</summary>
    string PartPath => LocalPath + WholeFile.HalfWritten;

    public void AppendBytes(byte[]? bytes)
    {
        if (bytes is null || TargetFileStream is null) return;
        try
        {
            TargetFileStream.Write(bytes);
        }
        catch (Exception e)
        {
            Log.Exception(e);
            Discard();
            IsError = true;
            IsDone = true;
        }
    }

    internal void Open()
    {
        TargetFileStream?.Dispose();
        Disk.Current.CreateFolder(Path.GetDirectoryName(Path.GetFullPath(LocalPath))!);
        TargetFileStream = Disk.Current.Open(PartPath, FileMode.Create, FileAccess.ReadWrite);
    }

    /// <summary>Puts the new file in the place of the old one.</summary>
    internal void Finish()
    {
        using (var stream = TargetFileStream!)
        {
            stream.Flush(flushToDisk: true);
            stream.Position = 0;
            Check?.Invoke(stream);
        }
        Disk.Current.Move(PartPath, LocalPath);
        TargetFileStream = null;
    }

    /// <summary>Deletes what has arrived of an unfinished file.</summary>
    internal void Discard()
    {
        if (TargetFileStream is not { } stream) return;
        TargetFileStream = null;
        try
        {
            // Closing writes what is buffered, and fails on a full disk.
            try { stream.Dispose(); }
            finally { Disk.Current.Delete(PartPath); }
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Exception(e);
        }
    }
}
