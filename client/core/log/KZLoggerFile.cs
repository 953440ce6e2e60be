using System.IO;
using System.Text;
using Engine;

namespace KZ;

/// <summary>A log file that any thread may write to. Each message is handed to the system at once, so a crash loses none.</summary>
public sealed class KZLoggerFile
{
    readonly bool logFullStack;
    StreamWriter? LogFileWriter;

    /// <param name="filename">Unless it is rooted, a name inside the persistent folder.</param>
    public KZLoggerFile(string filename, bool includeCallStacks, bool isAppend)
    {
        var path = Path.IsPathRooted(filename) ? filename
            : SafePath.Inside(Application.PersistentPath, filename) ?? throw new IOException($"The log file {filename} lies outside the persistent folder");
        Engine.Log.Line($"Initialising file logging to {path}");
        logFullStack = includeCallStacks;
        // The default encoding would throw at half a surrogate pair, as a text that was cut may end in.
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
                // All that can be left to write is a message whose failure its sender has heard of.
            }
            LogFileWriter = null;
        }
    }
}
