using System;
using System.IO;
using System.Threading;

namespace Tests;

/// <summary>A disk that fails from one change on, as after a power cut.</summary>
sealed class StoppedDisk(Func<DiskChange, string, bool> stopsAt) : InterceptedDisk
{
    readonly Lock _lock = new();

    /// <summary>Stops after this number of changes. A write that is refused still puts half of its bytes on the disk.</summary>
    public StoppedDisk(int changes) : this((change, _) => change != DiskChange.Write && changes-- == 0) { }

    public bool Stopped => Refused is not null;

    /// <summary>The first change that was refused, such as "Rename a.txt".</summary>
    public string? Refused { get; private set; }

    protected override void Before(DiskChange change, string path)
    {
        lock (_lock)
        {
            if (!Stopped && stopsAt(change, path)) Refused = $"{change} {Path.GetFileName(path)}";
            if (Stopped) throw new IOException("The disk was stopped");
        }
    }
}
