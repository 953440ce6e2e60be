using System;
using System.IO;
using System.Threading;

namespace Tests;

/// <summary>Refuses one change and all that follow, as if the power had gone.</summary>
sealed class StoppedDisk(Func<DiskChange, string, bool> stopsAt) : InterceptedDisk
{
    readonly Lock _lock = new();

    /// <summary>Does so many changes. The first refused write still gets half of its bytes onto the disk.</summary>
    public StoppedDisk(int changes) : this((change, _) => change != DiskChange.Write && changes-- == 0) { }

    public bool Stopped => Refused is not null;

    /// <summary>The change at which it has stopped.</summary>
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
