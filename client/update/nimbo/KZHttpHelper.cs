using Engine;
using Nimbo;
using static Nimbo.NimboHttpRequester;

namespace KZ;

/// <summary>The scripts' queue of HTTP requests. Unlike the hot update's queue, it runs all the time.</summary>
public sealed class KZHttpHelper : SingletonMono<KZHttpHelper>
{
    readonly NimboHttpHandler _httpHandler = new();

    public static NimboHttpRequester? CreateHttpRequest(string url, OnHttpRequeterFinish? callback) =>
        CreateHttpRequest(url, callback, null);

    /// <summary>Null while the helper doesn't exist.</summary>
    public static NimboHttpRequester? CreateHttpRequest(string url, OnHttpRequeterFinish? callback, OnHttpRequeterError? errorCb)
    {
        if (instance != null) return instance._CreateImplement(url, callback, errorCb);
        Log.Error("KZHttpHelper is NULL");
        return null;
    }

    protected override void FrameStep() => _httpHandler.Tick(Time.Delta);

    NimboHttpRequester _CreateImplement(string url, OnHttpRequeterFinish? callback, OnHttpRequeterError? errorCb) =>
        NimboHttpRequester.CreateHttpRequest(url, callback, errorCb, MonoRequestImpl, _httpHandler);
}
