using System;
using System.Net.Security;
using System.Security.Cryptography.X509Certificates;

namespace Engine;

/// <summary>The certificate check for all TLS connections, HTTP and FTP.</summary>
public static class Certificates
{
    static byte[]? s_pinned;

    static Certificates() => Game.Ended += static () => s_pinned = null;

    /// <summary>
    /// Also accepts exactly this certificate, whatever its name and dates. Throws when the text is not a PEM certificate.
    /// </summary>
    public static void Pin(string pem)
    {
        using var certificate = X509Certificate2.CreateFromPem(pem);
        s_pinned = certificate.RawData;
    }

    /// <param name="errors">What the platform has found wrong.</param>
    public static bool Accepts(X509Certificate? certificate, SslPolicyErrors errors) =>
        errors == SslPolicyErrors.None || certificate is not null && certificate.GetRawCertData().AsSpan().SequenceEqual(s_pinned);
}
