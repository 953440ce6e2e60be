using Veltra.Framework;

namespace Nimbo;

/// <summary>
/// A GET request whose answer is wanted as text. When its address fails it tries the backup address, and then calls one of its two
/// callbacks, on the main thread.
/// </summary>
public partial class NimboHttpRequester(string httpUrl, string? backupUrl)
{
    public delegate void OnHttpRequeterFinish(NimboHttpRequester requester);

    public delegate void OnHttpRequeterError(NimboHttpRequester requester);

    /// <summary>Reports progress, and a failure with code and text. Ends silently when it is aborted.</summary>
    public const int EngineRequestImpl = 0;

    /// <summary>Reports its time, and a failure only by the callback. An abort is a failure like any other.</summary>
    public const int MonoRequestImpl = 1;

    public const int c_DefaultRequestImpl = EngineRequestImpl;
    public const int DEFAULT_TIMEOUT = 30;

    /// <summary><see cref="EngineRequestImpl"/> or <see cref="MonoRequestImpl"/>.</summary>
    public int nType = c_DefaultRequestImpl;

    public OnHttpRequeterError? errorCallback;
    public OnHttpRequeterFinish? finishCallback;

    bool _backupUnused = true, _isAborted, _isSettled;
    float _useTime;
    Attempt? _attempt;

    public string HttpUrl { get; } = httpUrl;

    /// <summary>None when it is the same as the first.</summary>
    public string? BackupUrl { get; } = backupUrl == httpUrl ? null : backupUrl;

    public string responseText { get; private set; } = "";

    /// <summary>0 to 1, and 1 only with success.</summary>
    public virtual float Percent { get; protected set; }

    public int ErrorCode { get; private set; }
    public bool IsError => ErrorCode != 0;
    public string ErrorString { get; private set; } = "";

    /// <summary>Seconds for each address.</summary>
    public int TimeOut { get; set; } = DEFAULT_TIMEOUT;

    /// <summary>For callers that ask again and count.</summary>
    public int RetryCount { get; set; }

    /// <summary>For answers that decide which code runs: no plain HTTP from another machine.</summary>
    internal bool SecureOnly { get; set; }

    /// <inheritdoc cref="CreateHttpRequest(string, OnHttpRequeterFinish?, OnHttpRequeterError?, int, NimboHttpHandler?, string?)"/>
    public static NimboHttpRequester CreateHttpRequest(string url, OnHttpRequeterFinish? callback,
        int type = c_DefaultRequestImpl, NimboHttpHandler? handler = null, string? backupUrl = null) =>
        CreateHttpRequest(url, callback, null, type, handler, backupUrl);

    /// <summary>Makes a request and queues it.</summary>
    /// <param name="handler">None: the queue of the hot update, which stands still at all other times.</param>
    public static NimboHttpRequester CreateHttpRequest(string url, OnHttpRequeterFinish? callback, OnHttpRequeterError? errorCB,
        int type = c_DefaultRequestImpl, NimboHttpHandler? handler = null, string? backupUrl = null)
    {
        var requester = new NimboHttpRequester(url, backupUrl) { nType = type, finishCallback = callback, errorCallback = errorCB };
        (handler ?? NimboBusMgr.getInstance.httpService).AddWaitHttp(requester);
        return requester;
    }

    /// <summary>The address that is being asked, or that was asked last.</summary>
    public string GetCurReqUrl() => _backupUnused ? HttpUrl : BackupUrl!;

    /// <summary>Seconds since that address was asked; counted for <see cref="MonoRequestImpl"/> only.</summary>
    public float GetUseTime() => _useTime;

    /// <summary>Whether nothing more will happen: its callback is over, and no backup address is left to try.</summary>
    public bool isDone() => _isSettled;

    /// <summary>Asks the current address. An attempt that is still under way no longer counts.</summary>
    public virtual void Boot()
    {
        _attempt?.Request.Dispose();
        _attempt = new(GetCurReqUrl(), SecureOnly);
        (_isSettled, _useTime, Percent, ErrorCode) = (false, 0, 0, 0);
        VeltraCore.RunUnlessClosing(nType == MonoRequestImpl ? _MonoRequest(_attempt) : StartRequest(_attempt));
    }

    public virtual void Check(float dt)
    {
        if (nType != MonoRequestImpl && _attempt is not null) Percent = _attempt.Request.Progress;
    }

    /// <summary>A request that still waits in its queue is never sent.</summary>
    public virtual void Abort()
    {
        if (_isSettled) return;
        _isAborted = true;
        _attempt?.Request.Abort();
    }

    public virtual void DisposeHttp()
    {
        if (nType != MonoRequestImpl && _attempt is not null) Abort();
    }
}
