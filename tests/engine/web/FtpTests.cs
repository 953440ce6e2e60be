using System;
using System.Linq;
using Engine;
using FluentFTP;
using Services;
using Xunit;

namespace Tests.engine.web;

public class FtpTests
{
    [Fact]
    public void A_file_arrives_whole_and_encrypted()
    {
        using var game = new TestGame();
        using var certificate = ScriptedServer.MakeCertificate();
        using var sink = new FtpSink(certificate);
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
        using var sink = new FtpSink(hasCertificate ? certificate : null);
        Assert.ThrowsAny<Exception>(() => Ftp.Connect(sink.Host, "keeper", "lantern"));
        Assert.DoesNotContain(sink.Lines, static line => line.Contains("keeper") || line.Contains("lantern"));
        Assert.Contains(sink.Lines, static line => line.StartsWith("AUTH"));
        if (hasCertificate) return;
        using var client = Ftp.Connect(sink.Host, "keeper", "lantern", plain: true);
        Assert.Contains("USER keeper", sink.Lines);
    }
}
