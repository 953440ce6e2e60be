using System.IO;
using System.Text;
using Engine;

namespace KZ;

/// <summary>A log file that any thread may write to. Each message is flushed at once, so a crash loses nothing.</summary>
public sealed class KZLoggerFile
{
    readonly bool logFullStack;
    StreamWriter? LogFileWriter;

    /// <param name="filename">Unless it is rooted, a name inside the persistent folder.</param>
    public KZLoggerFile(string filename, bool includeCallStacks, bool isAppend)
    {
        var path = Path.IsPathRooted(filename) ? filename : SafePath.Inside(Application.PersistentPath, filename);
        if (path is null) throw new IOException($"The log file {filename} lies outside the persistent folder");
        Engine.Log.Line($"Initialising file logging to {path}");
        logFullStack = includeCallStacks;
        // The default encoding throws at half a surrogate pair, which a truncated text can end with.
        LogFileWriter = new(Disk.Current.Open(path, isAppend ? FileMode.Append : FileMode.Create), new UTF8Encoding(false));
    }

    /// <summary>Does nothing once the file is closed.</summary>
    public void Log(string? msg, string? statck)
    {
        lock (this)
        {
            if (LogFileWriter is null) return;
            LogFileWriter.WriteLine(msg);
            if (logFullStack) LogFileWriter.WriteLine(statck);
            LogFileWriter.Flush();
        }
    }

    public void Close()
    {
        lock (this)
        {
            try { LogFileWriter?.Dispose(); }
            catch (IOException)
            {
                // Only the rest of a failed write can be left to flush, and its caller has already got that exception.
            }
            LogFileWriter = null;
        }
    }
}
