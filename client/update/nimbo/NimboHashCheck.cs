using System;
using System.Buffers;
using System.IO;
using System.IO.Hashing;
using System.Security.Cryptography;
using System.Threading;
using KZ;

namespace Nimbo;

/// <summary>Verifies a file against the hashes of its record.</summary>
static class NimboHashCheck
{
    /// <summary>
    /// A bundle's hash skips this many leading bytes. A record doesn't say whether it describes a bundle, so both hashes are tried.
    /// </summary>
    const int BundleStart = KZAssetBundleUtils.AB_SHUFFLE_BYTE;

    /// <summary>Computes all hashes in one pass. Throws when the file can't be read.</summary>
    public static bool Matches(string path, NimboFile record, CancellationToken stop = default)
    {
        using var file = new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.ReadWrite, 0, FileOptions.SequentialScan);
        using var buffer = MemoryPool<byte>.Shared.Rent(1 << 18);
        using var sha = string.IsNullOrEmpty(record.NimboSha256) ? null : IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        var whole = new XxHash32();
        var bundle = new XxHash32();
        var length = 0L;
        for (int count; (count = file.Read(buffer.Memory.Span)) > 0; length += count)
        {
            stop.ThrowIfCancellationRequested();
            var piece = buffer.Memory.Span[..count];
            whole.Append(piece);
            bundle.Append(piece[(int)Math.Clamp(BundleStart - length, 0, count)..]);
            sha?.AppendData(piece);
        }
        var hashMatches = whole.GetCurrentHashAsUInt32() == record.NimboHash
            || (length >= BundleStart && bundle.GetCurrentHashAsUInt32() == record.NimboHash);
        if (!hashMatches) return false;
        return sha is null || Convert.ToHexString(sha.GetHashAndReset()).Equals(record.NimboSha256, StringComparison.OrdinalIgnoreCase);
    }
}
