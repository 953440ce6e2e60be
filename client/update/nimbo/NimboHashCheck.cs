using System;
using System.Buffers;
using System.IO;
using System.IO.Hashing;
using System.Security.Cryptography;
using System.Threading;
using KZ;

namespace Nimbo;

/// <summary>Tells whether a file is the one that a record describes.</summary>
static class NimboHashCheck
{
    /// <summary>The hash of a bundle leaves out this many bytes at its start. A record doesn't say whether it describes one.</summary>
    const int BundleStart = KZAssetBundleUtils.AB_SHUFFLE_BYTE;

    /// <summary>Reads the file once, whatever is compared. Raises when it can't.</summary>
    public static bool Matches(string path, NimboFile record, CancellationToken stop = default)
    {
        using var file = new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.ReadWrite, 0, FileOptions.SequentialScan);
        using var buffer = MemoryPool<byte>.Shared.Rent(1 << 18);
        using var sha = string.IsNullOrEmpty(record.NimboSha256) ? null : IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        var (whole, bundle, length) = (new XxHash32(), new XxHash32(), 0L);
        for (int count; (count = file.Read(buffer.Memory.Span)) > 0; length += count)
        {
            stop.ThrowIfCancellationRequested();
            var piece = buffer.Memory.Span[..count];
            whole.Append(piece);
            bundle.Append(piece[(int)Math.Clamp(BundleStart - length, 0, count)..]);
            sha?.AppendData(piece);
        }
        return (whole.GetCurrentHashAsUInt32() == record.NimboHash || length >= BundleStart && bundle.GetCurrentHashAsUInt32() == record.NimboHash)
            && (sha is null || Convert.ToHexString(sha.GetHashAndReset()).Equals(record.NimboSha256, StringComparison.OrdinalIgnoreCase));
    }
}
