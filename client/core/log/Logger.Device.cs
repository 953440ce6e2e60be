using System;
using System.IO;
using System.Text.RegularExpressions;
using Engine;

namespace KZ;

public static partial class Logger
{
    static KZLoggerFile? s_fileLess, s_fileMore;

    /// <summary>
    /// From now to the end of the run, copies every log line into two files in the persistent folder, one without and one with the
    /// stack. The last run's files are renamed and uploaded. If any of that fails, the game goes on without a device log.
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

    /// <summary>Renames a log file of the persistent folder, replacing the previous one, and uploads it under the player's id.</summary>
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

    static string GetLessLogPath(bool dest) =>
        Path.Join(Application.PersistentPath, dest ? "KZDeviceLog_Old.log" : "KZDeviceLog.log");

    static string GetMoreLogPath(bool dest) =>
        Path.Join(Application.PersistentPath, dest ? "KZDeviceLog_More_Old.log" : "KZDeviceLog_More.log");

    // The old file is deleted even when there is no new one, or it would be taken for the last run's.
    static void SetAside(string path, string old)
    {
        if (File.Exists(path)) Disk.Current.Move(path, old);
        else Disk.Current.Delete(old);
    }

    // The engine doesn't call a listener for lines that the listener logs itself, so a failing write can't recurse.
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
        var less = s_fileLess;
        var more = s_fileMore;
        s_fileLess = s_fileMore = null;
        Log.Received -= CaptureLogThread;
        less?.Close();
        more?.Close();
    }

    [GeneratedRegex("<.+?>")]
    private static partial Regex Markup();
}
