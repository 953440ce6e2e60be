namespace Engine;

/// <summary>
/// The layout of a bundle file: leading bytes that are ignored, then the head (mark, version, whole length, length and
/// checksum of the directory), the directory, the data. Lengths count from the mark, so a bundle reads the same wherever it lies.
/// The data lies in the order of the directory without gaps, and the directory has a checksum for each entry. Checksums are CRC-32.
/// </summary>
static class BundleFormat
{
    public const int Lead = 10;
    public const uint Mark = 0x4C444E42;
    public const int Version = 2;
    public const int HeadLength = 24;
}
