using System;
using System.IO;
using System.Linq;
using System.Text.RegularExpressions;
using System.Threading;
using Engine;
using FluentFTP;

namespace KZ;

/// <summary>Uploads log files to the developers' FTP server, if the environment names one. Server and account are never logged.</summary>
static partial class LogUpload
{
    /// <summary>The upload that was started last.</summary>
    [field: Lasting("An upload may go on after the run")]
    public static Thread? Latest { get; private set; }

    /// <summary>Uploads those of the files that exist, in their order, on a background thread. The first failure ends the upload.</summary>
    /// <param name="uid">Becomes part of the names on the server.</param>
    public static void Start(string? uid, params string[] files)
    {
        var server = Setting("SERVER");
        if (server == "") return;
        Latest = new(() => Send(server, uid, files)) { IsBackground = true, Name = "Log upload" };
        Latest.Start();
    }

    static void Send(string server, string? uid, string[] files)
    {
        try
        {
            var address = Utils.GetIPAddress();
            using var client = Ftp.Connect(server, Setting("USER"), Setting("PASSWORD"), plain: Setting("PLAIN") == "1");
            foreach (var file in files.Where(File.Exists))
            {
                // Shared for deletion, because the next battle's log may replace this file during the upload.
                using var content = new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.Read | FileShare.Delete);
                var status = client.UploadStream(content, RemotePath(address, file, uid), FtpRemoteExists.NoCheck);
                if (status != FtpStatus.Success) throw new IOException();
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

    // The FTP client refuses two dots in a row wherever they are.
    [GeneratedRegex(@"[^A-Za-z0-9._-]|(?<=\.)\.")]
    private static partial Regex Unsafe();
}
