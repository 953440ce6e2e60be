using System;
using System.Linq;
using System.Net;
using Engine;
using FluentFTP;
using Services;
using Xunit;
using FtpServer = Services.FtpServer;

namespace Tests.engine.web;

public class FtpTests
{
    [Fact]
    public void A_file_arrives_whole_and_encrypted()
    {
        using var game = new TestGame();
        using var certificate = ScriptedServer.MakeCertificate();
        using var sink = new FtpServer(certificate);
        Certificates.Pin(certificate.ExportCertificatePem());
        var file = new byte[300_000];
        new Random(1).NextBytes(file);
        using (var client = Ftp.Connect(sink.Host, "keeper", "lantern"))
            Assert.Equal(FtpStatus.Success, client.UploadBytes(file, "/logs/a.log", createRemoteDir: true));
        Assert.Equal(file, sink.Files.Values.Single());
        Assert.Contains("PROT P", sink.Lines);
        Assert.Contains("PASS lantern", sink.Lines);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Nobody_learns_the_account_without_a_trusted_connection(bool hasCertificate)
    {
        using var game = new TestGame();
        using var certificate = ScriptedServer.MakeCertificate();
        using var sink = new FtpServer(hasCertificate ? certificate : null);
        Assert.ThrowsAny<Exception>(() => Ftp.Connect(sink.Host, "keeper", "lantern"));
        Assert.DoesNotContain(sink.Lines, static line => line.Contains("keeper") || line.Contains("lantern"));
        Assert.Contains(sink.Lines, static line => line.StartsWith("AUTH"));
        if (hasCertificate) return;
        using var client = Ftp.Connect(sink.Host, "keeper", "lantern", plain: true);
        Assert.Contains("USER keeper", sink.Lines);
    }

    [Fact]
    public void A_proxy_carries_all_connections()
    {
        using var game = new TestGame();
        using var server = new FtpServer { Files = { ["a.txt"] = [1, 2, 3] } };
        using var proxy = new TunnelProxy();
        using var client = Ftp.Connect(server.Host, "keeper", "lantern", plain: true,
            new WebProxy(proxy.Host) { Credentials = new NetworkCredential("me", "mine") });
        Assert.True(client.DownloadBytes(out var bytes, "a.txt"));
        Assert.Equal([1, 2, 3], bytes);
        Assert.Equal(2, proxy.Requests.Count);
        Assert.StartsWith($"CONNECT {server.Host} HTTP/1.1", proxy.Requests.First());
        Assert.Contains("Proxy-Authorization: Basic bWU6bWluZQ==", proxy.Requests.First());
    }
}
