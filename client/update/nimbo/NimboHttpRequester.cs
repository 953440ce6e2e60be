using Engine;
using Veltra.Framework;

namespace Nimbo;

/// <summary>
/// A GET request whose response is read as text. When its address fails it tries the backup address. It then calls one of its two
/// callbacks, on the main thread.
/// </summary>
public partial class NimboHttpRequester(string httpUrl, string? backupUrl)
{
    public delegate void OnHttpRequeterFinish(NimboHttpRequester requester);

    public delegate void OnHttpRequeterError(NimboHttpRequester requester);

    /// <summary>Reports progress, and a failure with code and text. Ends silently when it is aborted.</summary>
    public const int EngineRequestImpl = 0;

    /// <summary>Measures the elapsed time, and reports a failure only through the callback. An abort is treated as a failure.</summary>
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

    /// <summary>Null when it is the same as <see cref="HttpUrl"/>.</summary>
    public string? BackupUrl { get; } = backupUrl == httpUrl ? null : backupUrl;

    public string responseText { get; private set; } = "";

    /// <summary>0 to 1, and 1 only with success.</summary>
    public virtual float Percent { get; protected set; }

    public int ErrorCode { get; private set; }
    public bool IsError => ErrorCode != 0;
    public string ErrorString { get; private set; } = "";

    /// <summary>The timeout in seconds, for each address separately.</summary>
    public int TimeOut { get; set; } = DEFAULT_TIMEOUT;

    /// <summary>A counter for callers that retry; the request itself doesn't use it.</summary>
    public int RetryCount { get; set; }

    /// <summary>Refuses plain HTTP from another machine. Set it for responses that decide which code runs.</summary>
    internal bool SecureOnly { get; set; }

    /// <inheritdoc cref="CreateHttpRequest(string, OnHttpRequeterFinish?, OnHttpRequeterError?, int, NimboHttpHandler?, string?)"/>
    public static NimboHttpRequester CreateHttpRequest(string url, OnHttpRequeterFinish? callback,
        int type = c_DefaultRequestImpl, NimboHttpHandler? handler = null, string? backupUrl = null) =>
        CreateHttpRequest(url, callback, null, type, handler, backupUrl);

    /// <summary>Makes a request and queues it.</summary>
    /// <param name="handler">Null for the hot update's queue, which runs only during the update.</param>
    public static NimboHttpRequester CreateHttpRequest(string url, OnHttpRequeterFinish? callback, OnHttpRequeterError? errorCB,
        int type = c_DefaultRequestImpl, NimboHttpHandler? handler = null, string? backupUrl = null)
    {
        var requester = new NimboHttpRequester(url, backupUrl) { nType = type, finishCallback = callback, errorCallback = errorCB };
        (handler ?? NimboBusMgr.getInstance.httpService).AddWaitHttp(requester);
        return requester;
    }

    /// <summary>The request of the current attempt, also during the callback; null at other times.</summary>
    internal WebRequest? CurrentRequest => _attempt?.Request;

    /// <summary>The address of the current or the last attempt.</summary>
    public string GetCurReqUrl() => _backupUnused ? HttpUrl : BackupUrl!;

    /// <summary>Seconds since the attempt began; counted for <see cref="MonoRequestImpl"/> only.</summary>
    public float GetUseTime() => _useTime;

    /// <summary>True when the request has ended: its callback has returned, and no backup address is left to try.</summary>
    public bool isDone() => _isSettled;

    /// <summary>Starts an attempt at the current address, and cancels one that is still running.</summary>
    public virtual void Boot()
    {
        _attempt?.Request.Dispose();
        _attempt = new(GetCurReqUrl(), SecureOnly);
        _isSettled = false;
        _useTime = 0;
        Percent = 0;
        ErrorCode = 0;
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
