using System.IO;
using Engine;

namespace OrbFS;

/// <summary>One data file of a store, held open. A file that can't be opened is logged and leaves it empty.</summary>
public sealed class OrbFSStream(string filePath)
{
    internal string FilePath { get; } = filePath;

    internal PackageFile? File { get; private set; } = PackageFile.Open(filePath);

    public bool IsValid => File != null;

    /// <summary>It is closed by <see cref="Close"/>, not by the caller.</summary>
    public Stream? GetFileStream() => File?.AsStream();

    public void Close()
    {
        File?.Dispose();
        File = null;
    }
}
