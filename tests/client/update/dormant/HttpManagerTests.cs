using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Text;
using System.Threading;
using System.Threading.Tasks;
using Microsoft.AspNetCore.WebUtilities;
using Microsoft.Net.Http.Headers;
using Services;
using Veltra.Framework;
using Xunit;
using Task = System.Threading.Tasks.Task;

namespace Tests.client.update.dormant;

public sealed class HttpManagerTests : IDisposable
{
    readonly TestGame _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public async Task An_uploaded_form_can_be_read_by_others()
    {
        using var server = Answering("HTTP/1.1 200 OK\r\nContent-Length: 5\r\n\r\nthere");
        var content = "content\r\n--"u8.ToArray();
        var answer = HttpManager.Instance.UploadFile(server.Address, "a \"b\".txt", content, [("user", "守灯人"), ("n", 5)]);
        Assert.Equal("there", answer);

        var parts = server.Requests.Single().Split("\r\n\r\n", 2);
        var type = parts[0].Split("\r\n").Single(line => line.StartsWith("Content-Type: "))["Content-Type: ".Length..];
        var boundary = HeaderUtilities.RemoveQuotes(MediaTypeHeaderValue.Parse(type).Boundary).ToString();
        var reader = new MultipartReader(boundary, new MemoryStream(Encoding.UTF8.GetBytes(parts[1])));
        var fields = new List<string>();
        while (await reader.ReadNextSectionAsync() is { } section)
        {
            var disposition = section.GetContentDispositionHeader()!;
            fields.Add($"{disposition.Name} {disposition.FileName} {section.ContentType}: {await section.ReadAsStringAsync()}");
        }
        Assert.Equal(
        [
            "user  : 守灯人",
            "n  : 5",
            "file a %22b%22.txt application/octet-stream: content\r\n--",
            "filename  : a \"b\".txt",
            "fileformat  : bytes",
            "path  : config",
        ], fields);
        Assert.Throws<FormatException>(() => HttpManager.Instance.GetMultipartFormData(new() { ["a\r\nb"] = "" }, "x"));
    }

    [Theory]
    [InlineData("Content-Length: 4\r\n\r\nfile", "file", null)]
    [InlineData("\r\nfile", "file", null)]
    [InlineData("Content-Length: 9\r\n\r\nhalf", "half", "not complete")]
    [InlineData("Content-Length: 2000000000\r\n\r\nhalf", "half", "not complete")]
    public void A_blocking_download(string answer, string expected, string? fault)
    {
        using var server = Answering("HTTP/1.1 200 OK\r\nConnection: close\r\n" + answer);
        Assert.Equal(fault is null, HttpManager.Instance.Download(server.Address, out var error, out var bytes, null));
        Assert.Equal((expected, fault), (Encoding.UTF8.GetString([.. bytes]), error?.Message));
    }

    [Theory]
    [InlineData("206 Partial Content\r\nContent-Length: 3\r\n\r\nter", "lanter", "prepare 3, complete")]
    [InlineData("200 OK\r\nContent-Length: 7\r\n\r\nlantern", "lantern", "prepare 7, complete")]
    [InlineData("404 Not Found\r\nContent-Length: 2\r\n\r\nno", "lan", "error")]
    [InlineData("416 Not There\r\nContent-Range: bytes */3\r\nContent-Length: 2\r\n\r\nno", "lan", "prepare 0, complete")]
    [InlineData("416 Not There\r\nContent-Range: bytes */2\r\nContent-Length: 2\r\n\r\nno", "lan", "error")]
    [InlineData("206 Partial Content\r\nContent-Length: 4\r\n\r\nt", "lant", "prepare 4, error")]
    public void A_download_goes_on_where_it_has_ended(string answer, string expected, string calls)
    {
        using var server = Answering("HTTP/1.1 " + answer);
        string path = Path.Join(_game.Folder, "part");
        File.WriteAllText(path, "lan");
        using (var file = new FileStream(path, FileMode.Open))
        {
            var callback = new Callback(file);
            HttpManager.Instance.BeginDownload(server.Address, callback, file, "mine");
            Assert.True(callback.Ended.Wait(20_000));
            Assert.Equal(calls, string.Join(", ", callback.Calls));
        }
        Assert.Equal(expected, File.ReadAllText(path));
        Assert.Contains("Range: bytes=3-", server.Requests.Single());
    }

    static ScriptedServer Answering(string answer) =>
        new((_, stream, stop) => stream.WriteAsync(Encoding.UTF8.GetBytes(answer), stop).AsTask());

    sealed class Callback(FileStream file) : HttpManager.DownloadCallback
    {
        public readonly List<string> Calls = [];
        public readonly ManualResetEventSlim Ended = new();

        public void OnPrepare(long length, FileStream? continueFileStream, object? param) => Calls.Add($"prepare {length}");

        public void OnProcess(byte[] buffer, object? param) => file.Write(buffer);

        public void OnComplate(object? param) => End("complete");

        public void OnError(object? param, Exception e) => End("error");

        void End(string call)
        {
            Calls.Add(call);
            Ended.Set();
        }
    }
}
