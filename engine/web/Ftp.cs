using System;
using System.Net;
using FluentFTP;
using FluentFTP.Proxy.SyncProxy;

namespace Engine;

/// <summary>Connects to FTP servers.</summary>
public static class Ftp
{
    /// <summary>The timeout of each step of a transfer, in milliseconds. Tests shorten it.</summary>
    internal static int LongestWait { get; set; } = 10_000;

    /// <summary>
    /// Returns a connected, logged-in client. Throws, before user and password are sent, when the server offers no trusted TLS
    /// connection.
    /// </summary>
    /// <param name="host">With or without a port.</param>
    /// <param name="plain">True connects without TLS.</param>
    /// <param name="proxy">An HTTP proxy that all connections go through.</param>
    public static FtpClient Connect(string host, string user, string password, bool plain = false, WebProxy? proxy = null)
    {
        var server = new Uri("ftp://" + host);
        var client = proxy?.Address is { } address ? Through(address, proxy.Credentials) : new FtpClient();
        client.Host = server.DnsSafeHost;
        client.Port = server.Port;
        client.Credentials = new(user, password);
        client.Config = new()
        {
            EncryptionMode = plain ? FtpEncryptionMode.None : FtpEncryptionMode.Explicit,
            ConnectTimeout = LongestWait,
            ReadTimeout = LongestWait,
            WriteTimeout = LongestWait,
            DataConnectionConnectTimeout = LongestWait,
            DataConnectionReadTimeout = LongestWait,
            DataConnectionWriteTimeout = LongestWait,
        };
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

        FtpClient Through(Uri address, ICredentials? credentials) => new FtpClientHttp11Proxy(new()
        {
            ProxyHost = address.DnsSafeHost,
            ProxyPort = address.Port,
            ProxyCredentials = credentials?.GetCredential(address, "Basic"),
            FtpHost = server.DnsSafeHost,
            FtpPort = server.Port,
            FtpCredentials = new(user, password),
        });
    }
}
