using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Net;
using Engine;
using FluentFTP;
using FluentFTP.Exceptions;
using KZ;

namespace Veltra.Framework;

/// <summary>
/// Works with the files of one FTP server. Every operation blocks its caller's thread and opens its own connection; what fails is
/// logged.
/// </summary>
public partial class FtpHelper(string uri, string userName, string password, WebProxy? proxy = null)
{
    const int DeepestFolder = 32;

    readonly string _Uri = uri.TrimEnd('/');

    /// <summary>Signs in anonymously.</summary>
    public FtpHelper(string uri) : this(uri, "anonymous", "anonymous@") { }

    /// <summary>Null, with an error line, when the address can't be used.</summary>
    public FtpRequest? CreateRequest(string method, string remotePath = "") =>
        Create($"{_Uri}/{remotePath.Replace('\\', '/')}", method);

    /// <summary>For another address than that of this helper.</summary>
    public FtpRequest? CreateRequest(Uri uri, string method) => Create(uri.OriginalString, method);

    static FtpRequest? Create(string address, string method)
    {
        try
        {
            var (host, path) = FtpRequest.Split(address);
            return new(host, method, path);
        }
        catch (FormatException e)
        {
            Log.Error(e.Message);
            return null;
        }
    }

    /// <summary>Sends a command and waits for the whole answer. Throws when the server can't be reached or refuses.</summary>
    public FtpResponse CreateResponse(string method, string remotePath = "") => Send(method, remotePath, null);

    /// <summary>The names of what a folder holds.</summary>
    public List<string> GetAllFtpListDirectory(string remotePath = "") =>
        Try(() => Lines("NLST", remotePath).ToList()) ?? [];

    /// <param name="includeSub">Fills <see cref="FtpFileInfo.DirectoryList"/> of the folders, and of the folders in them.</param>
    public List<FtpFileInfo> GetAllFtpListDirectoryDetails(string remotePath = "", bool includeSub = true) =>
        Details(remotePath, includeSub ? DeepestFolder : 1);

    /// <summary>Reads a line of a listing: date, time, size or "&lt;DIR&gt;", name. Null when it is something else.</summary>
    public virtual FtpFileInfo? ConvertToFtpFileInfo(string line)
    {
        var parts = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (parts.Length < 4) return null;
        var info = new FtpFileInfo { Name = string.Join(' ', parts[3..]).Trim(), CreateTime = $"{parts[0]} {parts[1]}" };
        if (line.Contains("<DIR>"))
        {
            info.IsDirectory = true;
            return info;
        }
        if (!long.TryParse(parts[2], out var size)) return null;
        info.Size = size;
        return info;
    }

    public bool ExistsRemotePath(string remotePath)
    {
        var parts = Parts(remotePath);
        if (parts.Length == 0) return true;
        return Details(string.Join('/', parts[..^1]), 1).Exists(info => info.Name == parts[^1]);
    }

    public bool MakeDirectory(string remotePath)
    {
        try
        {
            CreateResponse("MKD", remotePath);
            return true;
        }
        catch (Exception e) when (IsWebFailure(e))
        {
            // Usually the folder exists already.
            return false;
        }
    }

    /// <summary>Makes the folders that a file needs. The part behind the last '/' is the file's name.</summary>
    public void TryMakeDirectory(string remotePath)
    {
        if (ExistsRemotePath(remotePath)) return;
        var folder = remotePath[..(remotePath.LastIndexOfAny(['/', '\\']) + 1)];
        var parts = Parts(folder);
        for (var count = 1; count <= parts.Length; count++) MakeDirectory(string.Join('/', parts[..count]));
    }

    /// <summary>Only an empty folder can be removed.</summary>
    public bool TryRemoveDirectory(string remotePath) => TryRemove("RMD", remotePath);

    public bool TryDeleteFile(string remotePath) => TryRemove("DELE", remotePath);

    bool TryRemove(string method, string remotePath) =>
        remotePath != "" && ExistsRemotePath(remotePath) && Try(() => CreateResponse(method, remotePath)) is not null;

    List<FtpFileInfo> Details(string remotePath, int levels)
    {
        var found = new List<FtpFileInfo>();
        foreach (var line in Try(() => Lines("LIST", remotePath).ToList()) ?? [])
        {
            Log.Line(line);
            if (ConvertToFtpFileInfo(line) is not { Name: not ("." or "..") } info) continue;
            if (info.IsDirectory && levels > 1) info.DirectoryList = Details($"{remotePath}/{info.Name}/", levels - 1);
            found.Add(info);
        }
        return found;
    }

    IEnumerable<string> Lines(string method, string remotePath) =>
        CreateResponse(method, remotePath).Lines.TakeWhile(line => line != "");

    FtpResponse Send(string method, string remotePath, byte[]? upload)
    {
        var request = CreateRequest(method, remotePath) ?? throw new FtpException("The command can't be sent");
        using var client = Ftp.Connect(request.Host, userName, password, Deployment.Current.AllowPlainFtp, proxy);
        switch (method)
        {
            case "LIST" or "NLST":
                // The client adds a heading as the first line.
                return new() { Lines = client.ExecuteDownloadText($"{method} {request.Path}".TrimEnd())[1..] };
            case "RETR":
                if (!client.DownloadBytes(out var bytes, request.Path)) throw new FtpException("The file didn't come");
                return new() { Bytes = bytes };
            case "STOR":
                if (client.UploadBytes(upload, request.Path, FtpRemoteExists.NoCheck) != FtpStatus.Success)
                    throw new FtpException("The file wasn't taken");
                return new();
            default:
                var reply = client.Execute($"{method} {request.Path}");
                return reply.Success ? new() : throw new FtpCommandException(reply);
        }
    }

    static string[] Parts(string path) => path.Split(['/', '\\'], StringSplitOptions.RemoveEmptyEntries);

    static T? Try<T>(Func<T> send) where T : class
    {
        try
        {
            return send();
        }
        catch (Exception e) when (IsWebFailure(e))
        {
            Log.Error(e.Message);
            return null;
        }
    }

    static bool IsWebFailure(Exception e) =>
        e is FtpException or IOException or TimeoutException or System.Net.Sockets.SocketException
            or System.Security.Authentication.AuthenticationException or UriFormatException;
}
