using System;
using FluentFTP;

namespace Engine;

/// <summary>The way to FTP servers.</summary>
public static class Ftp
{
    const int LongestWait = 10_000;

    /// <summary>
    /// A client that is signed in and ready. It raises when the server offers no trusted, encrypted connection, and then has told
    /// neither user nor password.
    /// </summary>
    /// <param name="host">With or without a port.</param>
    /// <param name="plain">Does without encryption altogether.</param>
    public static FtpClient Connect(string host, string user, string password, bool plain = false)
    {
        var server = new Uri("ftp://" + host);
        var client = new FtpClient(server.DnsSafeHost, user, password, server.Port, new()
        {
            EncryptionMode = plain ? FtpEncryptionMode.None : FtpEncryptionMode.Explicit,
            ConnectTimeout = LongestWait,
            ReadTimeout = LongestWait,
            WriteTimeout = LongestWait,
            DataConnectionConnectTimeout = LongestWait,
            DataConnectionReadTimeout = LongestWait,
            DataConnectionWriteTimeout = LongestWait,
        });
        client.ValidateCertificate += static (_, e) => e.Accept = Certificates.Accepts(e.Certificate, e.PolicyErrors);
        try
        {
            client.Connect();
            return client;
        }
        catch
        {
            client.Dispose();
            throw;
        }
    }
}
