using System;
using System.IO;
using System.Text.RegularExpressions;
using Engine;

namespace KZ;

public static partial class Logger
{
    static KZLoggerFile? s_fileLess, s_fileMore;

    /// <summary>
    /// Copies every line of the engine's log, from now to the end of the run, into two files of the persistent folder: without
    /// and with its stack. The last run's pair is set aside and uploaded. Where that can't be done, the game goes on without.
    /// </summary>
    public static void InitFtpLogger()
    {
        if (s_fileLess is not null) return;
        try
        {
            if (File.Exists(GetLessLogPath(false)))
            {
                SetAside(GetLessLogPath(false), GetLessLogPath(true));
                SetAside(GetMoreLogPath(false), GetMoreLogPath(true));
                LogUpload.Start(null, GetLessLogPath(true), GetMoreLogPath(true));
            }
            s_fileLess = new(GetLessLogPath(false), includeCallStacks: false, isAppend: false);
            s_fileMore = new(GetMoreLogPath(false), includeCallStacks: true, isAppend: false);
            Log.Received += CaptureLogThread;
        }
        catch (Exception) { CloseDeviceLog(); }
    }

    /// <summary>Sets that file of the persistent folder aside, in place of the one before it, and uploads it under the player's id.</summary>
    public static void UploadBattleErrorLog(string filePath, string? uid)
    {
        try
        {
            var root = Utils.GetRootPath();
            var path = OutsideName.FileIn(root, filePath);
            if (!File.Exists(path)) return;
            var old = root + "KZBattleErrorLog_old.log";
            Log.Line($"UploadBattleErrorLog ===>>> {path}, {old}");
            SetAside(path, old);
            LogUpload.Start(uid ?? "", old);
        }
        catch (Exception e) { Log.Error(e.ToString()); }
    }

    static string GetLessLogPath(bool dest) => Path.Join(Application.PersistentPath, dest ? "KZDeviceLog_Old.log" : "KZDeviceLog.log");

    static string GetMoreLogPath(bool dest) => Path.Join(Application.PersistentPath, dest ? "KZDeviceLog_More_Old.log" : "KZDeviceLog_More.log");

    // Without a successor the old file goes all the same: it would pass for the last run's.
    static void SetAside(string path, string old)
    {
        if (File.Exists(path)) Disk.Current.Move(path, old);
        else Disk.Current.Delete(old);
    }

    // The engine doesn't tell a listener of what is logged inside it, so a failing write can't recurse.
    static void CaptureLogThread(string condition, string stacktrace, LogKind type)
    {
        var text = Markup().Replace(condition, "");
        try
        {
            s_fileLess?.Log(text, stacktrace);
            s_fileMore?.Log(text, stacktrace);
        }
        catch (IOException e)
        {
            CloseDeviceLog();
            Log.Error($"The device log ends here: {e.Message}");
        }
    }

    static void CloseDeviceLog()
    {
        var (less, more) = (s_fileLess, s_fileMore);
        s_fileLess = s_fileMore = null;
        Log.Received -= CaptureLogThread;
        less?.Close();
        more?.Close();
    }

    [GeneratedRegex("<.+?>")]
    private static partial Regex Markup();
}
