using System.IO;

namespace Veltra.Framework;

/// <summary>The framework's reads of whole files; a missing one is an error.</summary>
public static class FileUtil
{
    public static string LoadFileText(string filename) => File.ReadAllText(filename);

    public static byte[] LoadFileBytes(string filename) => File.ReadAllBytes(filename);
}
