using System;
using System.IO;
using System.Threading;
using System.Threading.Tasks;
using Engine;

namespace Tests;

/// <summary>A write is two changes, one for each half of its bytes.</summary>
public enum DiskChange { Create, Write, HalfWrite, Rename, Delete }

/// <summary>
/// Calls <paramref name="before"/> before each change, on the thread that makes it. An exception there prevents the change.
/// </summary>
class InterceptedDisk(Action<DiskChange, string>? before = null) : Disk
{
    public override FileStream Open(string path, FileMode mode, FileAccess access = FileAccess.Write)
    {
        Before(DiskChange.Create, path);
        return new InterceptedStream(this, path, mode, access);
    }

    public override void Move(string from, string to)
    {
        Before(DiskChange.Rename, to);
        base.Move(from, to);
    }

    public override void Delete(string path)
    {
        Before(DiskChange.Delete, path);
        base.Delete(path);
    }

    public override void CreateFolder(string path)
    {
        if (Directory.Exists(path))
            return;
        Before(DiskChange.Create, path);
        base.CreateFolder(path);
    }

    public override void MoveFolder(string from, string to)
    {
        Before(DiskChange.Rename, to);
        base.MoveFolder(from, to);
    }

    /// <summary>Deletes file by file, so that each is a change of its own.</summary>
    public override void DeleteFolder(string path)
    {
        foreach (var file in Directory.GetFiles(path, "*", SearchOption.AllDirectories)) Delete(file);
        Before(DiskChange.Delete, path);
        base.DeleteFolder(path);
    }

    protected virtual void Before(DiskChange change, string path) => before?.Invoke(change, path);

    sealed class InterceptedStream(InterceptedDisk disk, string path, FileMode mode, FileAccess access)
        : FileStream(path, mode, access, FileShare.Read, bufferSize: 0)
    {
        // All overloads end here, because it isn't defined which of them the base class calls.
        public override void Write(byte[] buffer, int offset, int count)
        {
            disk.Before(DiskChange.Write, Name);
            base.Write(buffer, offset, count / 2);
            disk.Before(DiskChange.HalfWrite, Name);
            base.Write(buffer, offset + count / 2, count - count / 2);
        }

        public override void Write(ReadOnlySpan<byte> buffer) => Write(buffer.ToArray(), 0, buffer.Length);

        public override void WriteByte(byte value) => Write([value], 0, 1);

        public override Task WriteAsync(byte[] buffer, int offset, int count, CancellationToken cancel) =>
            Task.Run(() => Write(buffer, offset, count), cancel);

        public override ValueTask WriteAsync(ReadOnlyMemory<byte> buffer, CancellationToken cancel = default) =>
            new(Task.Run(() => Write(buffer.Span), cancel));

        public override void SetLength(long value)
        {
            disk.Before(DiskChange.Delete, Name);
            base.SetLength(value);
        }
    }
}
