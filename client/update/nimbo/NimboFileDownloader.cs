using System;
using System.IO;
using Engine;
using KZ;

namespace Nimbo;

/// <summary>Fetches one file of the hot update. The download queue starts it, checks it once a frame and finishes it.</summary>
public abstract class NimboFileDownloader
{
    /// <summary>The address of the current attempt.</summary>
    public string rawUrl = "";

    /// <summary>Called when it leaves the queue, with or without an error.</summary>
    public Action? onFinishCallback;

    protected float _fPercent;
    protected int m_nErrorCode;

    float _duration, _bootStart;
    string _sErrorString = "", m_sCachedURL = "";

    protected NimboFileDownloader(NimboFile downloadFile, NimboDownloadPackageSharedConfig downloadConfig)
    {
        this.downloadFile = downloadFile;
        this.downloadConfig = downloadConfig;
        // With this tag, the download's record is valid only while its file exists.
        downloadFile.SetStorageTag(1);
    }

    public NimboFile downloadFile { get; set; }
    public NimboDownloadPackageSharedConfig downloadConfig { get; set; }

    public abstract long downloadedSize { get; }

    /// <summary>The bytes received between the last two checks.</summary>
    public abstract long downloadLastReceiveSize { get; }

    public bool IsError => m_nErrorCode != 0;
    public int GetErrorCode => m_nErrorCode;

    /// <summary>
    /// The full path of <see cref="GetSimpleFullDestPath"/>, cached on first use. Null when the file's folder, path or package escapes
    /// its allowed folder or names one of the update's own files; the download must then fail with <see cref="OutsideError"/>.
    /// </summary>
    protected internal string? Destination
    {
        get
        {
            // "" caches a refusal.
            field ??= Locate() ?? "";
            return field == "" ? null : field;
        }
    }

    protected string OutsideError =>
        $"'{downloadFile?.NimBoFilePath}' of the package '{downloadFile?.GetClientPkgName()}' in '{downloadConfig.DownloadDestDir}' "
        + "leads out of its folder or has a reserved name";

    public virtual float Percent() => _fPercent;

    public virtual float GetDownloadDuration() => _duration;

    public abstract bool isDone();

    /// <summary>Starts the download, or restarts it after a failure.</summary>
    public abstract void Boot();

    public virtual void ResetStatus() { }

    /// <summary>Nothing is written once this has returned.</summary>
    public abstract void Abort();

    public virtual void Check(float dt) { }

    /// <summary>Releases the request and the file.</summary>
    public abstract void Finish();

    public void MarkError(int errorCode, string errorString)
    {
        _sErrorString = errorString;
        m_nErrorCode = errorCode;
    }

    public string GetErrorString() => _sErrorString;

    public void ErrorString(string text) => Log.Error($"error {text}");

    /// <summary>The destination as the documents name it, not validated.</summary>
    public string GetSimpleFullDestPath() => Path.Join(downloadConfig.DownloadDestDir, LocalName()).Replace('\\', '/');

    public void ConfirmCachedURL(string? url) =>
        m_sCachedURL = string.IsNullOrEmpty(url) ? "NOT_SET" : string.Join('_', url.Split(':', '/', '\\', '.'));

    public bool HasCachedFile(string? url)
    {
        ConfirmCachedURL(url);
        return File.Exists(m_sCachedURL);
    }

    public string GetCachedURL() => m_sCachedURL;

    /// <summary>The full path of a folder or package that a document names; null when it is outside the persistent folder.</summary>
    internal static string? PersistentFolder(string name) =>
        OutsideName.PathIn(Application.PersistentPath, OutsideName.From(Application.PersistentPath, name.Replace('\\', '/')));

    // Uses the engine's clock, because the application's clock stays at 0 until the update has finished.
    protected void _MarkBoot() => _bootStart = Time.Now;

    protected void _MarkDone() => _duration = Time.Now - _bootStart;

    /// <summary>The file's address below a server's base address.</summary>
    protected string AddressAt(string? serverPath) =>
        (downloadFile is null ? rawUrl : Path.Join(serverPath, downloadFile.FileDestName)).Replace('\\', '/');

    string LocalName()
    {
        var name = (downloadFile?.FileDestName ?? rawUrl).Replace('\\', '/');
        // The scheme must be explicit: on some systems "/a/b" parses as an absolute address, and would be unescaped like one.
        if (Uri.TryCreate(name, UriKind.Absolute, out var address)
            && name.StartsWith(address.Scheme + "://", StringComparison.OrdinalIgnoreCase))
            name = address.LocalPath.Replace('\\', '/');
        name = downloadConfig.combineType switch
        {
            NimboPathCombineType._FILENAME_ONLY => Path.GetFileName(name),
            NimboPathCombineType._FILENAME_RECURSE => name,
            _ => "",
        };
        return name.StartsWith('/') ? name[1..] : name;
    }

    string? Locate()
    {
        if (PersistentFolder(downloadConfig.DownloadDestDir) is not { } folder) return null;
        if (downloadFile is { } file)
        {
            if (PersistentFolder(file.GetClientPkgName()) is null) return null;
            if (OutsideName.FileIn(folder, file.NimBoFilePath?.Replace('\\', '/') ?? "") is null) return null;
        }
        return UpdatePlace.Of(folder, LocalName())?.Replace('\\', '/');
    }
}
