using System;
using System.Net.Http;

namespace Engine;

/// <summary>
/// A GET request, for the main thread. Its state changes at the start of a frame only, so that all steps of a frame see the same.
/// </summary>
public sealed partial class WebRequest(string address, DownloadHandler? handler = null) : IDisposable
{
    readonly HttpRequestMessage _message = new();
    Sending? _sending;
    Transfer? _transfer;
    HttpResponseMessage? _answer;
    string? _refusal;
    long? _length;
    bool _aborted;

    /// <summary>Seconds for the whole request; 0 means no limit.</summary>
    public float Timeout { get; set; }

    /// <summary>Seconds that may pass without a byte; 0 means no limit.</summary>
    public float SilenceTimeout { get; set; }

    /// <summary>Allows only HTTPS and loopback addresses, also after redirects.</summary>
    public bool SecureOnly { get; set; }

    /// <summary>Keeps <see cref="Dispose"/> from disposing the handler too.</summary>
    public bool KeepHandler { get; set; }

    /// <summary>The HTTP status; 0 until the headers have arrived.</summary>
    public int Status { get; private set; }

    /// <summary>The bytes of the body that have been passed to the handler.</summary>
    public long ReceivedBytes { get; private set; }

    /// <summary>From 0 to 1. It is 1 only after a whole body, and stays 0 until then when the response has no Content-Length.</summary>
    public float Progress
    {
        get
        {
            if (IsDone && !IsHttpError && !IsNetworkError) return 1;
            return _length > 0 ? MathF.Min((float)ReceivedBytes / _length.Value, MathF.BitDecrement(1)) : 0;
        }
    }

    /// <summary>Whether the request has ended, with success or not.</summary>
    public bool IsDone { get; private set; }

    /// <summary>The status is 400 or above.</summary>
    public bool IsHttpError { get; private set; }

    /// <summary>The request has ended without a whole response, for any reason but an HTTP error.</summary>
    public bool IsNetworkError { get; private set; }

    /// <summary>No secure connection was possible, for instance because the server's certificate is not trusted.</summary>
    public bool IsUntrusted { get; private set; }

    public bool IsAborted { get; private set; }

    /// <summary>Why the request failed; empty otherwise.</summary>
    public string Error { get; private set; } = "";

    /// <summary>
    /// Call this before <see cref="Send"/>. Throws for a line break in name or value, which could inject a second header.
    /// </summary>
    public void SetHeader(string name, string value)
    {
        if ((name + value).AsSpan().ContainsAny('\r', '\n', '\0'))
            throw new ArgumentException($"The header {name} can't hold line breaks", nameof(value));
        _message.Headers.Remove(name);
        _message.Headers.TryAddWithoutValidation(name, value);
    }

    /// <summary>A response header; null until the headers have arrived, and when there is no such header.</summary>
    public string? Header(string name)
    {
        if (_answer is null) return null;
        if (_answer.Headers.NonValidated.TryGetValues(name, out var values)) return values.ToString();
        return _answer.Content.Headers.NonValidated.TryGetValues(name, out values) ? values.ToString() : null;
    }

    /// <summary>Starts the request. The returned operation is done when the request is.</summary>
    public AsyncOperation Send()
    {
        if (_sending is not null) throw new InvalidOperationException($"{Http.Shown(address)} was asked already");
        if (!Uri.TryCreate(address, UriKind.Absolute, out var uri)) _refusal = "The address can't be read";
        else if (uri.Scheme != Uri.UriSchemeHttp && uri.Scheme != Uri.UriSchemeHttps)
            _refusal = $"Expected an HTTP address, found one of {uri.Scheme}";
        else
        {
            _message.RequestUri = uri;
            _message.Options.Set(Http.SecureOnly, SecureOnly);
            _transfer = new(_message);
        }
        s_running.Add(this);
        return _sending = new(this);
    }

    /// <summary>Ends the request without a further call to the handler.</summary>
    public void Abort()
    {
        if (_sending is null || IsDone || _aborted) return;
        _aborted = true;
        _transfer?.Stop();
    }

    public void Dispose()
    {
        Abort();
        if (!KeepHandler) handler?.Dispose();
    }

    sealed class Sending(WebRequest request) : AsyncOperation
    {
        public override float Progress => request.Progress;

        public void End() => MarkDone();

        protected override void FinishNow() => throw new InvalidOperationException("Nobody can force a server to answer");
    }
}
