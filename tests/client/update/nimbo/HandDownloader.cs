/*
 * Stands in for a transfer without any network: a test sets Bytes and IsWhole, and reads from
 * IsRunning and IsAborted which calls have come.
 */
using Nimbo;

namespace Tests;

/// <summary>A download whose progress the test sets.</summary>
sealed class HandDownloader(NimboFile file, NimboDownloadPackageSharedConfig config) : NimboFileDownloader(file, config)
{
    public bool IsRunning { get; private set; }
    public bool IsAborted { get; private set; }
    public bool IsWhole { get; set; }
    public long Bytes { get; set; }

    public override long downloadedSize => Bytes;
    public override long downloadLastReceiveSize => 1;

    public override bool isDone() => IsWhole;
    public override void Abort() => IsAborted = true;
    public override void Finish() => IsRunning = false;

    public override void Boot()
    {
        // Clears the error of an earlier attempt, so a download booted again doesn't count as
        // failed.
        MarkError(0, "");
        IsRunning = true;
    }
}
