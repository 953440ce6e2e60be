using System;
using System.Collections;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using Engine;
using Veltra.Core.FileSystem;

namespace Veltra.Framework;

/// <summary>
/// Brings files of the outer package up to date: fetches a version file, compares it with the local one and downloads what differs.
/// Runs one update at a time; a further one waits for it.
/// </summary>
public abstract class AbstractHotfix<T> : SingletonComponent<T> where T : AbstractHotfix<T>, new()
{
    /// <summary>Files that are downloaded at the same time.</summary>
    const int PARALLEL_COUNT = 5;

    string _username = "Anonymous";
    string _password = "";
    bool _isUpdating;

    /// <summary>The files that are being downloaded; null between two updates.</summary>
    DownloadRequest? _request;

    /// <summary>The share of <see cref="_request"/> in the progress.</summary>
    int _maxBatch;
    int _currBatch;

    /// <summary>The remote folder, ending in '/'.</summary>
    public string? RootUri { get; set; }

    public NetType NetType { get; set; } = NetType.FTP;

    /// <summary>Begins the texts of all errors.</summary>
    public string HotfixName { get; set; } = "HotFix";

    public IHotfixCallback? HotfixCallback { get; set; }

    public void SetCredentials(string username, string password)
    {
        _username = username;
        _password = password;
    }

    public virtual void StartHotfixAsync(IHotfixCallback? callback) => Run(UpdateInTurn(callback));

    /// <summary>A routine that ends with the update.</summary>
    public virtual IEnumerator HotFixAsync(IHotfixCallback? callback)
    {
        yield return Run(UpdateInTurn(callback));
    }

    /// <summary>Where a file is stored. Throws when the name leads out of the outer package.</summary>
    public virtual string SwitchLocalFileName(string name) => name;

    public virtual string SwitchRemoteFileName(string name) => name;

    /// <summary>Files that no version file lists; they are fetched every time.</summary>
    public virtual List<string> NoVersionFiles() => [];

    /// <summary>The files that differ. Null when that can't be determined, which has been reported to the callback.</summary>
    /// <param name="versionFile">The path of the new version file.</param>
    public abstract List<string>? CompareVersion(string versionFile);

    public abstract string GetVersionName();

    public virtual void Destroy() => SceneObject.Destroy(Object);

    /// <summary>Throws when a file that was downloaded isn't the one that the version file describes. Runs on any thread.</summary>
    protected virtual void Check(string name, Stream content) { }

    protected override void CreateStep() => Init();

    protected override void DestroyStep() => Final();

    protected override void FrameStep()
    {
        if (_request is null || _maxBatch <= 0) return;
        HotfixCallback?.OnProcess((float)(_request.Progress + _currBatch) / _maxBatch);
    }

    /// <summary>Waits for an update that is running.</summary>
    IEnumerator UpdateInTurn(IHotfixCallback? callback)
    {
        while (_isUpdating) yield return null;
        _isUpdating = true;
        HotfixCallback = callback;
        try { yield return UpdateFiles(); }
        finally { _isUpdating = false; }
    }

    IEnumerator UpdateFiles()
    {
        _maxBatch = 0;
        HotfixCallback?.OnPrepare();
        string newVersion = OuterPackage.GetRealPath("Temp_Download/" + GetVersionName());
        _request = new();
        _request.AddTask("vesionfile", SwitchRemoteFileName(GetVersionName()), newVersion, NetType);
        yield return Download(_request);
        if (HasEnded(_ => "download remote version file fail")) yield break;

        if (FilesToUpdate(newVersion) is not { } files)
        {
            _request = null;
            yield break;
        }
        _maxBatch = files.Count / PARALLEL_COUNT + 1;
        _currBatch = 0;
        foreach (var batch in files.Chunk(PARALLEL_COUNT))
        {
            _request = new();
            foreach (string name in batch)
            {
                string remote = SwitchRemoteFileName(name);
                _request.AddTask(new DownloadTask(remote, remote, SwitchLocalFileName(name), NetType) { Check = content => Check(name, content) });
            }
            yield return Download(_request);
            if (HasEnded(request => $"download remote :{string.Concat(request.GetAllTaskRemotePath().Select(path => Http.Shown(path) + ","))} Fail"))
                yield break;
            _currBatch++;
        }
        _request = null;
        if (!Try(() => WholeFile.Write(SwitchLocalFileName(GetVersionName()), File.ReadAllBytes(newVersion)))) yield break;
        HotfixCallback?.OnProcess(1);
        HotfixCallback?.OnComplate();
        yield return null;
    }

    IEnumerator Download(DownloadRequest request)
    {
        DownloadManager.Instance.SetCredentials(_username, _password);
        return DownloadManager.Instance.DownloadRequestAsync(request);
    }

    /// <summary>Reports a request that has failed or was cancelled.</summary>
    bool HasEnded(Func<DownloadRequest, string> error)
    {
        var request = _request!;
        if (!request.Fail && !request.IsCancel) return false;
        _request = null;
        if (request.Fail) Fail(error(request));
        else HotfixCallback?.OnCancel();
        return true;
    }

    List<string>? FilesToUpdate(string versionFile)
    {
        List<string>? files = null;
        Try(() =>
        {
            var changed = CompareVersion(versionFile);
            if (changed is null) return;
            changed.AddRange(NoVersionFiles());
            changed.ForEach(RequireFileName);
            files = changed;
        });
        return files;
    }

    /// <summary>The names come from a server and become local paths and FTP commands.</summary>
    void RequireFileName(string name)
    {
        string folder = Path.TrimEndingDirectorySeparator(SwitchLocalFileName(""));
        if (name.Any(char.IsControl) || Path.TrimEndingDirectorySeparator(SwitchLocalFileName(name)) == folder)
            throw new FormatException($"{HotfixName}:the version file names something that is no file");
    }

    protected void Fail(string error) => HotfixCallback?.OnError(new Exception($"{HotfixName}:{error}"));

    /// <summary>Hands an exception to the callback.</summary>
    bool Try(Action action)
    {
        try
        {
            action();
            return true;
        }
        catch (Exception e)
        {
            HotfixCallback?.OnError(e);
            return false;
        }
    }
}
