using System;
using System.Diagnostics;
using System.Net.Http;
using System.Threading;

namespace Engine;

/// <summary>The HTTP client and the settings that all requests share.</summary>
public static class Http
{
    static long s_lastFrame;

    static Http() => Game.Ended += static () => AllowPlain = TrustsFrames = false;

    /// <summary>The one client of the process. It has no timeout: each caller sets its own and cancels.</summary>
    public static HttpClient Client => LazyInitializer.EnsureInitialized(ref field, static () => new(new Redirects(new SocketsHttpHandler
    {
        AllowAutoRedirect = false,
        // Transparent decompression would falsify content lengths and ranges.
        AutomaticDecompression = System.Net.DecompressionMethods.None,
        Proxy = new LoopbackBypass(),
        SslOptions = { RemoteCertificateValidationCallback = static (_, shown, _, errors) => Certificates.Accepts(shown, errors) },
        UseCookies = false,
    })) { Timeout = Timeout.InfiniteTimeSpan });

    /// <summary>Lets <see cref="SecureOnly"/> requests use plain HTTP.</summary>
    public static bool AllowPlain { get; set; }

    /// <summary>A request option: allows only HTTPS and loopback addresses, also after redirects.</summary>
    public static HttpRequestOptionsKey<bool> SecureOnly { get; } = new(nameof(SecureOnly));

    /// <summary>
    /// The seconds of this frame that count towards a timeout. It is capped by the real time that has passed, so frames stepped at
    /// full speed fail no request, and by <see cref="Time.LongestFrame"/>, so a stall of this process fails none either.
    /// </summary>
    public static float Waited { get; private set; }

    /// <summary>Whether any request is waiting for a server.</summary>
    public static bool IsBusy => Redirects.Unanswered > 0 || WebRequest.AnyRunning;

    /// <summary>For tests of timeouts: a frame counts with its full delta, however little real time it took.</summary>
    internal static bool TrustsFrames { get; set; }

    internal static bool IsSecure(Uri address) => address.Scheme == Uri.UriSchemeHttps || address.IsLoopback || AllowPlain;

    /// <summary>An address for the log, without its user and query parts, which can hold secrets.</summary>
    public static string Shown(string address) => Uri.TryCreate(address, UriKind.Absolute, out var uri)
        ? uri.GetComponents(UriComponents.SchemeAndServer | UriComponents.Path, UriFormat.UriEscaped)
        : "an address that can't be read";

    [FramePart(Phase.Input, -41)]
    static void CountFrame()
    {
        var now = Stopwatch.GetTimestamp();
        var passed = MathF.Min((float)Stopwatch.GetElapsedTime(s_lastFrame, now).TotalSeconds, Time.LongestFrame);
        Waited = TrustsFrames ? Time.RealDelta : MathF.Min(Time.RealDelta, passed);
        s_lastFrame = now;
    }
}
