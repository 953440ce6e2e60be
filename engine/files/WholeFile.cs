using System;
using System.IO;
using System.Text;

namespace Engine;

/// <summary>Saves a file whole or not at all: whoever reads it finds the old content or the new.</summary>
public static class WholeFile
{
    // Two threads that save one file must not share the file beside it.
    static readonly object s_gate = new();

    public static void Write(string path, string text) => Write(path, Encoding.UTF8.GetBytes(text));

    public static void Write(string path, ReadOnlySpan<byte> bytes) => Write(path, bytes, static (stream, all) => stream.Write(all));

    /// <summary>For content that comes piece by piece. When <paramref name="write"/> throws, the old file stays.</summary>
    public static void Write<T>(string path, T content, Action<Stream, T> write) where T : allows ref struct
    {
        path = Path.GetFullPath(path);
        string folder = Path.GetDirectoryName(path)!;
        // One fixed name: what a broken run leaves behind is overwritten by the next save.
        string beside = path + "~";
        var disk = Disk.Current;
        lock (s_gate)
        {
            disk.CreateFolder(folder);
            try
            {
                using (var stream = disk.Open(beside, FileMode.Create))
                {
                    write(stream, content);
                    stream.Flush(flushToDisk: true);
                }
                disk.Move(beside, path);
            }
            catch
            {
                Discard(disk, beside);
                throw;
            }
        }
    }

    static void Discard(Disk disk, string beside)
    {
        try
        {
            disk.Delete(beside);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // The caller hears of the first failure, which is the one that matters.
        }
    }
}
