using System;
using System.Net.Http;
using System.Threading;

namespace Engine;

/// <summary>What everything that speaks HTTP has in common.</summary>
public static class Http
{
    internal const string PlainHint = "plain HTTP needs the setting AllowPlainHttp";

    static Http() => Game.Ended += static () => AllowPlain = false;

    /// <summary>The one client of the process. It never gives up by itself: whoever asks says how long, and keeps a way to cancel.</summary>
    public static HttpClient Client { get; } = new(new SocketsHttpHandler
    {
        // A server that packs its answers would falsify lengths and ranges.
        AutomaticDecompression = System.Net.DecompressionMethods.None,
        MaxAutomaticRedirections = 20,
        Proxy = new LoopbackBypass(),
        SslOptions = { RemoteCertificateValidationCallback = static (_, certificate, _, errors) => Certificates.Accepts(certificate, errors) },
        UseCookies = false,
    }) { Timeout = Timeout.InfiniteTimeSpan };

    /// <summary>Lets requests that ask for a secure connection do without one.</summary>
    public static bool AllowPlain { get; set; }

    /// <summary>Whether secrets may be sent there, and what comes from there be trusted.</summary>
    public static bool IsSecure(Uri address) => address.Scheme == Uri.UriSchemeHttps || address.IsLoopback || AllowPlain;

    /// <summary>An address as logs may show it: its user and query parts can hold secrets.</summary>
    public static string Shown(string address) => Uri.TryCreate(address, UriKind.Absolute, out var uri)
        ? uri.GetComponents(UriComponents.SchemeAndServer | UriComponents.Path, UriFormat.UriEscaped)
        : "an address that can't be read";
}
