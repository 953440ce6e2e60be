using System;
using System.Collections.Generic;
using System.IO;
using System.Text;
using System.Threading;

namespace Engine;

/// <summary>Saves a file whole or not at all: a reader finds the old content or the new.</summary>
public static class WholeFile
{
    /// <summary>
    /// The ending of a half-written copy, which lies beside its file. <see cref="SafePath"/> refuses it, so no name from outside leads
    /// to such a copy.
    /// </summary>
    public const string HalfWritten = ".half~";

    // The files that are being written. Keeps two threads that save the same file from writing to the same temporary file.
    static readonly HashSet<string> s_busy = [];

    public static void Write(string path, string text) => Write(path, Encoding.UTF8.GetBytes(text));

    public static void Write(string path, ReadOnlySpan<byte> bytes) => Write(path, bytes, static (stream, all) => stream.Write(all));

    /// <summary>For content that comes piece by piece. When <paramref name="write"/> throws, the old file stays.</summary>
    public static void Write<T>(string path, T content, Action<Stream, T> write) where T : allows ref struct
    {
        path = Path.GetFullPath(path);
        string folder = Path.GetDirectoryName(path)!;
        // The temporary name is fixed, so that the next save overwrites what a crashed run has left.
        string beside = path + HalfWritten;
        var disk = Disk.Current;
        Enter(path);
        try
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
        finally
        {
            Leave(path);
        }
    }

    static void Enter(string path)
    {
        lock (s_busy)
        {
            while (!s_busy.Add(path))
                Monitor.Wait(s_busy);
        }
    }

    static void Leave(string path)
    {
        lock (s_busy)
        {
            s_busy.Remove(path);
            Monitor.PulseAll(s_busy);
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
            // Ignored: the caller gets the exception of the failed write instead.
        }
    }
}
