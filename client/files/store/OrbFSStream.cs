using System.IO;
using Engine;

namespace OrbFS;

/// <summary>One open data file of a store. If the file can't be opened, that is logged and <see cref="IsValid"/> is false.</summary>
public sealed class OrbFSStream(string filePath)
{
    internal string FilePath { get; } = filePath;

    internal PackageFile? File { get; private set; } = PackageFile.Open(filePath);

    public bool IsValid => File != null;

    /// <summary>The stream is closed by <see cref="Close"/>, not by the caller.</summary>
    public Stream? GetFileStream() => File?.AsStream();

    public void Close()
    {
        File?.Dispose();
        File = null;
    }
}
