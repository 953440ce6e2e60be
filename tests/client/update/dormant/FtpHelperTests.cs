using System;
using System.IO;
using System.Linq;
using Engine;
using KZ;
using Services;
using Veltra.Framework;
using Xunit;

namespace Tests.client.update.dormant;

public sealed class FtpHelperTests : IDisposable
{
    readonly TestGame _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Files_go_up_are_listed_come_back_and_are_removed()
    {
        using var certificate = ScriptedServer.MakeCertificate();
        using var server = new FtpServer(certificate) { Password = "lantern" };
        Certificates.Pin(certificate.ExportCertificatePem());
        var ftp = new FtpHelper($"ftp://{server.Host}/", "keeper", "lantern");
        byte[] log = [1, 2, 3];

        ftp.UploadFile(log, "logs/old days/a log.txt");
        ftp.UploadFile([9], "logs/old days/a log.txt", isOverride: false);
        Assert.True(ftp.MakeDirectory("logs/empty"));
        Assert.False(ftp.MakeDirectory("logs/empty"));
        Assert.Equal(["logs", "logs/empty", "logs/old days"], server.Folders.Keys.Order());

        Assert.Equal(["empty", "old days"], ftp.GetAllFtpListDirectory("logs"));
        var logs = Assert.Single(ftp.GetAllFtpListDirectoryDetails());
        Assert.Equal(("logs", true, -1), (logs.Name, logs.IsDirectory, logs.Size));
        var file = Assert.Single(logs.DirectoryList[1].DirectoryList);
        Assert.Equal(("a log.txt", 3, "07-01-26 09:30AM"), (file.Name, file.Size, file.CreateTime));

        string local = Path.Join(_game.Folder, "back", "log");
        ftp.DownloadFile("logs/old days/a log.txt", local);
        Assert.Equal(log, File.ReadAllBytes(local));
        File.WriteAllText(local, "mine");
        ftp.DownloadFile("logs/old days/a log.txt", local, isOverride: false);
        Assert.Equal("mine", File.ReadAllText(local));
        Assert.Equal(["FTP服务上面已经存在同名文件！", $"本地 {local} 文件已存在"], _game.Complaints);

        Assert.True(ftp.TryDeleteFile("logs/old days/a log.txt"));
        Assert.False(ftp.TryDeleteFile("logs/old days/a log.txt"));
        Assert.True(ftp.TryRemoveDirectory("logs/old days/"));
        Assert.True(ftp.TryRemoveDirectory("logs/empty"));
        Assert.False(ftp.TryRemoveDirectory("logs/empty"));
        Assert.Equal(["logs"], server.Folders.Keys);
    }

    [Theory]
    [InlineData("07-01-26  09:30AM  <DIR>  old days", "old days", -1)]
    [InlineData("07-01-26 09:30AM 12 a  b.txt", "a b.txt", 12)]
    [InlineData("07-01-26 09:30AM 12", null, 0)]
    [InlineData("-rw-r--r-- 1 keeper staff 12 Jan 1 a.txt", null, 0)]
    public void A_line_of_a_listing(string line, string? name, long size)
    {
        var info = new FtpHelper("ftp://127.0.0.1").ConvertToFtpFileInfo(line);
        Assert.Equal(name, info?.Name);
        if (info is not null) Assert.Equal((size, size < 0), (info.Size, info.IsDirectory));
    }

    [Fact]
    public void A_refusal_is_logged_and_no_name_becomes_a_second_command()
    {
        Deployment.Current = new() { AllowPlainFtp = true };
        using var server = new FtpServer { Password = "lantern", Files = { ["a"] = [1] } };
        Assert.Null(new FtpHelper("ftp://" + server.Host).DownloadFileBytes("a"));
        Assert.Single(_game.Errors);

        var ftp = new FtpHelper("ftp://" + server.Host, "keeper", "lantern");
        Assert.False(ftp.MakeDirectory("x\r\nDELE a"));
        Assert.Null(ftp.DownloadFileBytes("missing"));
        Assert.True(server.Files.ContainsKey("a"));
    }
}
