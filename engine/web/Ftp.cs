using System;
using FluentFTP;

namespace Engine;

/// <summary>Connects to FTP servers.</summary>
public static class Ftp
{
    const int LongestWait = 10_000;

    /// <summary>
    /// Returns a connected, logged-in client. Throws, before user and password are sent, when the server offers no trusted TLS
    /// connection.
    /// </summary>
    /// <param name="host">With or without a port.</param>
    /// <param name="plain">True connects without TLS.</param>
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
