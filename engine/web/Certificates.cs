using System;
using System.Net.Security;
using System.Security.Cryptography.X509Certificates;

namespace Engine;

/// <summary>Which servers are believed to be who they say. One rule for every secure connection.</summary>
public static class Certificates
{
    static byte[]? s_pinned;

    static Certificates() => Game.Ended += static () => s_pinned = null;

    /// <summary>Also accepts the server that shows this very certificate, whatever its name and dates. Raises for text that is none.</summary>
    public static void Pin(string pem)
    {
        using var certificate = X509Certificate2.CreateFromPem(pem);
        s_pinned = certificate.RawData;
    }

    /// <param name="errors">What the platform has found wrong.</param>
    public static bool Accepts(X509Certificate? certificate, SslPolicyErrors errors) =>
        errors == SslPolicyErrors.None || certificate is not null && certificate.GetRawCertData().AsSpan().SequenceEqual(s_pinned);
}
