using System;
using System.Diagnostics;
using System.Net.Http;
using System.Threading;

namespace Engine;

/// <summary>What everything that speaks HTTP has in common.</summary>
public static class Http
{
    static long s_lastFrame;

    static Http() => Game.Ended += static () => AllowPlain = TrustsFrames = false;

    /// <summary>The one client of the process. It never gives up by itself: whoever asks says how long, and keeps a way to cancel.</summary>
    public static HttpClient Client => LazyInitializer.EnsureInitialized(ref field, static () => new(new Redirects(new SocketsHttpHandler
    {
        AllowAutoRedirect = false,
        // A server that packs its answers would falsify lengths and ranges.
        AutomaticDecompression = System.Net.DecompressionMethods.None,
        Proxy = new LoopbackBypass(),
        SslOptions = { RemoteCertificateValidationCallback = static (_, certificate, _, errors) => Certificates.Accepts(certificate, errors) },
        UseCookies = false,
    })) { Timeout = Timeout.InfiniteTimeSpan });

    /// <summary>Lets requests that ask for a secure connection do without one.</summary>
    public static bool AllowPlain { get; set; }

    /// <summary>Set among the options of a message: it goes only to servers on a secure connection or on this machine, wherever it is sent on.</summary>
    public static HttpRequestOptionsKey<bool> SecureOnly { get; } = new(nameof(SecureOnly));

    /// <summary>
    /// The seconds of this frame that count towards a time-out. Servers live in real time, so frames that are stepped faster count
    /// only what they took; and a stall of this process is not the server's fault, so a long frame counts little.
    /// </summary>
    public static float Waited { get; private set; }

    /// <summary>Whether anybody waits for the answer of a server.</summary>
    public static bool IsBusy => Redirects.Unanswered > 0 || WebRequest.AnyRunning;

    /// <summary>Lets a frame count as long as it claims to be, for tests of time-outs.</summary>
    internal static bool TrustsFrames { get; set; }

    internal static bool IsSecure(Uri address) => address.Scheme == Uri.UriSchemeHttps || address.IsLoopback || AllowPlain;

    /// <summary>An address as logs may show it: its user and query parts can hold secrets.</summary>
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
