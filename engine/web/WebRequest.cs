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

    /// <summary>Seconds for the whole request; 0: as long as it takes.</summary>
    public float Timeout { get; set; }

    /// <summary>Seconds that may pass without a byte; 0: any time.</summary>
    public float SilenceTimeout { get; set; }

    /// <summary>Whether the server asked, and each that it is sent on to, must be on a secure connection or on this machine.</summary>
    public bool SecureOnly { get; set; }

    /// <summary>Whether <see cref="Dispose"/> leaves the handler alone.</summary>
    public bool KeepHandler { get; set; }

    /// <summary>0 until the answer begins.</summary>
    public int Status { get; private set; }

    /// <summary>Handed over so far.</summary>
    public long ReceivedBytes { get; private set; }

    /// <summary>0 to 1; 1 only after a whole body, and 0 until then when the server names no length.</summary>
    public float Progress => IsDone && !IsHttpError && !IsNetworkError ? 1 : _length > 0 ? MathF.Min((float)ReceivedBytes / _length.Value, MathF.BitDecrement(1)) : 0;

    /// <summary>Whether it has ended, well or not.</summary>
    public bool IsDone { get; private set; }

    /// <summary>The server has answered with an error.</summary>
    public bool IsHttpError { get; private set; }

    /// <summary>There is no whole answer, for whatever reason.</summary>
    public bool IsNetworkError { get; private set; }

    public bool IsAborted { get; private set; }

    /// <summary>Why it failed; else empty.</summary>
    public string Error { get; private set; } = "";

    /// <summary>To be called before <see cref="Send"/>. Raises for a name or value that could smuggle in a second header.</summary>
    public void SetHeader(string name, string value)
    {
        if ((name + value).AsSpan().ContainsAny('\r', '\n', '\0')) throw new ArgumentException($"The header {name} can't hold line breaks", nameof(value));
        _message.Headers.Remove(name);
        _message.Headers.TryAddWithoutValidation(name, value);
    }

    /// <summary>None until the answer begins, and when it has no such header.</summary>
    public string? Header(string name) =>
        _answer is not null && (_answer.Headers.NonValidated.TryGetValues(name, out var values) || _answer.Content.Headers.NonValidated.TryGetValues(name, out values))
            ? values.ToString()
            : null;

    /// <summary>The result is done when the request is.</summary>
    public AsyncOperation Send()
    {
        if (_sending is not null) throw new InvalidOperationException($"{Http.Shown(address)} was asked already");
        if (!Uri.TryCreate(address, UriKind.Absolute, out var uri)) _refusal = "The address can't be read";
        else if (uri.Scheme != Uri.UriSchemeHttp && uri.Scheme != Uri.UriSchemeHttps) _refusal = $"Expected an HTTP address, found one of {uri.Scheme}";
        else
        {
            _message.RequestUri = uri;
            _message.Options.Set(Http.SecureOnly, SecureOnly);
            _transfer = new(_message);
        }
        s_running.Add(this);
        return _sending = new(this);
    }

    /// <summary>Ends it without a further call to the handler.</summary>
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
