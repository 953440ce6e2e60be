using System;
using System.IO;
using System.Threading;
using System.Threading.Tasks;
using Engine;

namespace Tests;

/// <summary>
/// Does so many changes, then refuses all that follow, as if the power had gone.
/// The first refused write still gets half of its bytes onto the disk.
/// </summary>
sealed class StoppedDisk(int changes) : Disk
{
    int _left = changes;

    public bool Stopped => _left < 0;

    public override FileStream Open(string path, FileMode mode, FileAccess access = FileAccess.Write)
    {
        Change();
        return new StoppedStream(this, path, mode, access);
    }

    public override void Move(string from, string to)
    {
        Change();
        base.Move(from, to);
    }

    public override void Delete(string path)
    {
        Change();
        base.Delete(path);
    }

    public override void CreateFolder(string path)
    {
        if (Directory.Exists(path))
            return;
        Change();
        base.CreateFolder(path);
    }

    public override void MoveFolder(string from, string to)
    {
        Change();
        base.MoveFolder(from, to);
    }

    public override void DeleteFolder(string path)
    {
        Change();
        base.DeleteFolder(path);
    }

    void Change()
    {
        if (Interlocked.Decrement(ref _left) < 0)
            throw new IOException("The disk was stopped");
    }

    sealed class StoppedStream(StoppedDisk disk, string path, FileMode mode, FileAccess access)
        : FileStream(path, mode, access, FileShare.Read, bufferSize: 0)
    {
        // All forms of writing end here: a file stream with heirs doesn't promise which of them calls which.
        public override void Write(byte[] buffer, int offset, int count)
        {
            if (disk._left == 0)
                base.Write(buffer, offset, count / 2);
            disk.Change();
            base.Write(buffer, offset, count);
        }

        public override void Write(ReadOnlySpan<byte> buffer) => Write(buffer.ToArray(), 0, buffer.Length);

        public override void WriteByte(byte value) => Write([value], 0, 1);

        public override Task WriteAsync(byte[] buffer, int offset, int count, CancellationToken cancel) =>
            Task.Run(() => Write(buffer, offset, count), cancel);

        public override ValueTask WriteAsync(ReadOnlyMemory<byte> buffer, CancellationToken cancel = default) =>
            new(Task.Run(() => Write(buffer.Span), cancel));

        public override void SetLength(long value)
        {
            disk.Change();
            base.SetLength(value);
        }
    }
}
