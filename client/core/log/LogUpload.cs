using System;
using System.IO;
using System.Linq;
using System.Text.RegularExpressions;
using System.Threading;
using Engine;
using FluentFTP;

namespace KZ;

/// <summary>Sends log files to the developers' FTP server, if the environment names one. Neither server nor account is ever logged.</summary>
static partial class LogUpload
{
    /// <summary>The upload that was started last.</summary>
    [field: Lasting("An upload may go on after the run")]
    public static Thread? Latest { get; private set; }

    /// <summary>Those of the files that exist, in their order and in the background. The first failure ends it.</summary>
    /// <param name="uid">Becomes part of the names on the server.</param>
    public static void Start(string? uid, params string[] files)
    {
        var server = Setting("SERVER");
        if (server == "") return;
        (Latest = new(() => Send(server, uid, files)) { IsBackground = true, Name = "Log upload" }).Start();
    }

    static void Send(string server, string? uid, string[] files)
    {
        try
        {
            var address = Utils.GetIPAddress();
            using var client = Ftp.Connect(server, Setting("USER"), Setting("PASSWORD"), plain: Setting("PLAIN") == "1");
            foreach (var file in files.Where(File.Exists))
            {
                // The next battle's log may take this one's place meanwhile.
                using var content = new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.Read | FileShare.Delete);
                if (client.UploadStream(content, RemotePath(address, file, uid), FtpRemoteExists.NoCheck) != FtpStatus.Success) throw new IOException();
            }
        }
        catch (Exception e)
        {
            // The exception's own text may name the server.
            Log.Warning($"The upload of {Path.GetFileName(files[0])} failed: {e.GetType().Name}");
        }
    }

    static string RemotePath(string address, string file, string? uid)
    {
        var now = DateTime.Now;
        var name = $"Log{address}-{Utils.PureFileName(file)}{(uid is null ? "" : "-" + uid)}-{now.Hour}-{now.Second}";
        return $"clientProject/{Unsafe().Replace(name, "_")}.log";
    }

    static string Setting(string name) => Environment.GetEnvironmentVariable("LOG_UPLOAD_" + name) ?? "";

    // The FTP client refuses two dots in a row wherever they stand.
    [GeneratedRegex(@"[^A-Za-z0-9._-]|(?<=\.)\.")]
    private static partial Regex Unsafe();
}
