using System;
using System.IO;
using System.Linq;
using System.Net;
using System.Net.Http;
using System.Net.Security;
using System.Runtime.CompilerServices;
using System.Text;
using System.Threading;
using System.Threading.Tasks;
using Engine;
using Services;
using Xunit;
using WebRequest = Engine.WebRequest;

namespace Tests.engine.web;

public sealed class WebRequestTests : IDisposable
{
    const string Plain = "HTTP/1.1 200 OK\r\n";
    const string Chunked = Plain + "Transfer-Encoding: chunked\r\n\r\n5\r\nhello\r\n";
    const string Hello = Plain + "Content-Length: 5\r\n\r\nhello";

    readonly TestGame _game = new();
    readonly IWebProxy _proxy = HttpClient.DefaultProxy;

    /// <summary>
    /// Writes its calls down as one line, such as "head 200, length 5, data hello, end". It refuses the request at the call that
    /// <paramref name="trouble"/> names, or throws there if a "!" follows.
    /// </summary>
    sealed class Recorder(string trouble = "") : DownloadHandler(new byte[3])
    {
        string _last = "";

        public StringBuilder Calls { get; } = new();
        public bool IsDisposed { get; private set; }

        public override void Dispose() => IsDisposed = true;
        protected internal override bool ReceiveHead(WebRequest request) =>
            Add("head", $" {request.Status} {request.Header("x-mark")}".TrimEnd());
        protected internal override void ReceiveContentLength(long length) => Add("length", $" {length}");
        protected internal override bool ReceiveData(byte[] data, int count) =>
            Add("data", (_last == "data" ? "" : " ") + Encoding.ASCII.GetString(data, 0, count));
        protected internal override void CompleteContent() => Add("end", "");

        bool Add(string call, string text)
        {
            Calls.Append(call == _last ? "" : Calls.Length > 0 ? ", " + call : call).Append(text);
            _last = call;
            if (trouble == call + "!") throw new IOException("disk full");
            return trouble != call;
        }
    }

    [Theory]
    [InlineData(Plain + "X-Mark: a\r\nContent-Length: 5\r\n\r\nhello", "", "head 200 a, length 5, data hello, end", "")]
    [InlineData(Chunked + "0\r\n\r\n", "", "head 200, data hello, end", "")]
    [InlineData(Plain + "Content-Length: 0\r\n\r\n", "", "head 200, length 0, end", "")]
    [InlineData(Plain + "Content-Length: 9\r\n\r\nhello", "", "head 200, length 9, data hello", "ended prematurely")]
    [InlineData(Chunked, "", "head 200, data hello", "ended prematurely")]
    [InlineData("HTTP/1.1 404 Not Found\r\nContent-Length: 5\r\n\r\nhello", "", "", "HTTP 404 Not Found")]
    [InlineData("HTTP/1.1 302 Found\r\nContent-Length: 5\r\n\r\nhello", "", "", "HTTP 302 Found")]
    [InlineData("HTTP/1.1 302 Found\r\nLocation: /again\r\n\r\n", "", "", "HTTP 302 Found")]
    [InlineData("hello there\r\n\r\n", "", "", "invalid status line")]
    [InlineData("", "", "", "ended prematurely")]
    [InlineData(Hello, "head", "head 200", "Refused by Recorder after 0 bytes")]
    [InlineData(Hello, "data", "head 200, length 5, data hel", "Refused by Recorder after 3 bytes")]
    [InlineData(Hello, "data!", "head 200, length 5, data hel", "disk full")]
    [InlineData(Hello, "end!", "head 200, length 5, data hello, end", "disk full")]
    public void The_outcome_and_what_the_handler_hears(string answer, string trouble, string calls, string error)
    {
        using var server = Server(answer);
        using var handler = new Recorder(trouble);
        using var request = new WebRequest(server.Address, handler);
        var sending = request.Send();
        Assert.Throws<InvalidOperationException>(sending.Complete);
        Wait(request);

        Assert.Equal(calls, handler.Calls.ToString());
        Assert.Contains(error, request.Error);
        Assert.Equal((error == "", error.Contains("404"), error != "" && !error.Contains("404")),
            (request.Error == "", request.IsHttpError, request.IsNetworkError));
        Assert.Equal((error == "", true, false), (request.Progress == 1, sending.IsDone, request.IsAborted));
        if (answer.Contains("/again")) Assert.Equal(21, server.Requests.Count);
    }

    [Theory]
    [InlineData("http://nowhere.invalid/", "")]
    [InlineData("http://127.0.0.1:1/", "refused")]
    [InlineData("ftp://127.0.0.1/", "found one of ftp")]
    [InlineData("no address", "can't be read")]
    public void What_can_t_be_reached_fails_in_a_later_frame(string address, string error)
    {
        HttpClient.DefaultProxy = new WebProxy();
        using var request = new WebRequest(address);
        request.Send();
        Assert.False(request.IsDone);
        Wait(request);
        Assert.True(request.IsNetworkError);
        Assert.NotEmpty(request.Error);
        Assert.Contains(error, request.Error);
    }

    [Fact]
    public void Flags_change_between_frames_only_and_an_aborted_request_ends_for_all_who_wait()
    {
        using var server = Server(Hello);
        var handler = new Recorder();
        var request = new WebRequest(server.Address, handler);
        var sending = request.Send();
        var told = 0;
        sending.Completed += () => told++;
        request.Dispose();
        Assert.Equal((false, true, 0), (request.IsDone || request.IsAborted, handler.IsDisposed, told));
        _game.Step();
        Assert.Equal((true, true, true, 1), (request.IsDone, request.IsNetworkError, request.IsAborted, told));
        Assert.Equal("", handler.Calls.ToString());
        Assert.Empty(_game.Log);

        using var kept = new WebRequest(server.Address, handler = new()) { KeepHandler = true };
        kept.Send();
        Wait(kept);
        kept.Dispose();
        Assert.Equal((false, false), (kept.IsAborted, handler.IsDisposed));
    }

    /// <summary>
    /// "+9 9 !99" are three frames of 9, 9 and 99 seconds. "+" means that a byte arrives before the frame, "!" the last byte.
    /// </summary>
    [Theory]
    [InlineData(0, 10, "+9 +9 9 +9 9", "")]
    [InlineData(0, 10, "+9 9 9", "Not a byte for 10 s")]
    [InlineData(0, 10, "+99 +99 9", "")]
    [InlineData(20, 0, "+9 +9 +9", "No whole answer within 20 s")]
    [InlineData(20, 10, "+9 !99", "")]
    public void Time_outs_count_frames_and_spare_what_has_arrived(float whole, float silence, string frames, string error)
    {
        Http.TrustsFrames = true;
        using var next = new SemaphoreSlim(0);
        using var server = new ScriptedServer(async (_, stream, stop) =>
        {
            await stream.WriteAsync(Encoding.ASCII.GetBytes(Plain + "\r\n"), stop);
            foreach (var frame in frames.Split(' ').Where(static frame => frame[0] is '+' or '!'))
            {
                await next.WaitAsync(stop);
                await stream.WriteAsync("x"u8.ToArray(), stop);
                if (frame[0] == '!') return;
            }
            await Task.Delay(-1, stop);
        });
        using var request = new WebRequest(server.Address) { Timeout = whole, SilenceTimeout = silence };
        request.Send();
        Until(() => request.Status == 200);
        var sent = 0;
        foreach (var frame in frames.Split(' '))
        {
            Assert.False(request.IsDone);
            if (frame[0] is '+' or '!')
            {
                next.Release();
                sent++;
                // The byte arrives on another thread. The frame waits for it.
                Assert.True(SpinWait.SpinUntil(() => HasArrived(request, frame[0] == '!'), Guard));
            }
            _game.Step(1, float.Parse(frame.TrimStart('!')));
            Assert.Equal(sent, request.ReceivedBytes);
        }
        Assert.Equal((error, error != "" || frames.Contains('!')), (request.Error, request.IsDone));
    }

    [Theory]
    [InlineData(3000, 1f / 30)]
    [InlineData(1, 1000)]
    public void Time_that_the_server_never_had_is_not_counted(int frames, float seconds)
    {
        using var server = new ScriptedServer((_, _, stop) => Task.Delay(-1, stop));
        using var request = new WebRequest(server.Address) { Timeout = 30, SilenceTimeout = 30 };
        request.Send();
        _game.Step(frames, seconds);
        Assert.False(request.IsDone);
    }

    [Fact]
    public void Certificates_are_accepted_whole_or_not_at_all()
    {
        using var own = ScriptedServer.MakeCertificate();
        using var namesake = ScriptedServer.MakeCertificate();
        using var server = Server(Hello, own);
        using var other = Server(Hello, namesake);
        Assert.Throws<System.Security.Cryptography.CryptographicException>(() => Certificates.Pin("no certificate"));
        Assert.Equal("The server's certificate is not trusted", Get(server.Address).Error);
        Certificates.Pin(own.ExportCertificatePem());
        Assert.ThrowsAny<Exception>(() => Certificates.Pin("-----BEGIN CERTIFICATE-----\nAAAA\n-----END CERTIFICATE-----"));
        Assert.Equal("", Get(server.Address).Error);
        Assert.Contains("certificate", Get(other.Address).Error);
        Assert.True(Certificates.Accepts(namesake, SslPolicyErrors.None));
        Assert.Empty(other.Requests);
    }

    [Fact]
    public void Services_of_this_machine_are_asked_without_the_proxy()
    {
        using var server = Server(Hello);
        HttpClient.DefaultProxy = new WebProxy("http://127.0.0.1:1");
        Assert.Equal("", Get(server.Address).Error);
        Assert.Contains("refused", Get("http://nowhere.invalid/").Error);
    }

    [Fact]
    public void A_secure_request_stays_on_secure_ground()
    {
        const string Foreign = "http://elsewhere.example/";
        using var server = Server(Hello);
        // The proxy answers for the foreign server and redirects to this machine.
        using var proxy = Server($"HTTP/1.1 302 Found\r\nLocation: {server.Address}\r\n\r\n");
        HttpClient.DefaultProxy = new WebProxy(proxy.Address);
        using var sender = Server($"HTTP/1.1 302 Found\r\nLocation: {Foreign}\r\n\r\n");
        var handler = new Recorder();
        Assert.Contains("AllowPlainHttp", Get(Foreign, handler, true).Error);
        Assert.Contains("AllowPlainHttp", Get(sender.Address, handler, true).Error);
        Assert.Empty(proxy.Requests);
        Assert.Equal("", handler.Calls.ToString());
        Assert.Equal("", Get(server.Address, handler, true).Error);
        Assert.Equal("", Get(sender.Address, handler).Error);
        Http.AllowPlain = true;
        Assert.Equal("", Get(sender.Address, handler, true).Error);
    }

    [Fact]
    public void Headers_arrive_and_secrets_stay_out_of_the_log()
    {
        using var server = Server("HTTP/1.1 500 Oh\r\n\r\n");
        var address = server.Address.Replace("//", "//user:word@") + "way?token=secret";
        using var request = new WebRequest(address);
        request.SetHeader("Range", "bytes=1-");
        request.SetHeader("Range", "bytes=7-");
        Assert.Throws<ArgumentException>(() => request.SetHeader("X-A", "a\r\nX-B: b"));
        Assert.Throws<ArgumentException>(() => request.SetHeader("X-A: a\nX-B", "b"));
        request.Send();
        Wait(request);
        var head = server.Requests.Single();
        Assert.Contains("Range: bytes=7-\r\n", head);
        Assert.StartsWith("GET /way?token=secret ", head);
        Assert.Equal([(LogKind.Warning, server.Address + "way: HTTP 500 Oh")], _game.Log);
    }

    [Fact]
    public void Ready_made_handlers()
    {
        using var text = Server("HTTP/1.1 404 Not Found\r\n\r\n\uFEFFGrüße");
        var buffer = new BufferHandler();
        var failed = Get(text.Address, buffer);
        Assert.Equal((true, "Grüße"), (failed.IsHttpError, buffer.Text));
        using var endless = new ScriptedServer(async (_, stream, stop) =>
        {
            await stream.WriteAsync(Encoding.ASCII.GetBytes(Plain + "\r\n"), stop);
            for (; ; ) await stream.WriteAsync(new byte[1000], stop);
        });
        Assert.Contains("Refused by BufferHandler", Get(endless.Address, buffer = new() { Limit = 100_000 }).Error);
        Assert.InRange(buffer.Bytes.Length, 1, 100_000);

        var png = new Texture2D(3, 2).EncodePng();
        using var picture = new ScriptedServer(async (_, stream, stop) =>
        {
            await stream.WriteAsync(Encoding.ASCII.GetBytes(Plain + "\r\n"), stop);
            await stream.WriteAsync(png, stop);
        });
        var texture = new TextureHandler();
        Assert.Equal("", Get(picture.Address, texture).Error);
        Assert.Equal((3, 2), (texture.Texture!.Width, texture.Texture.Height));
        using var words = Server(Hello);
        Assert.True(Get(words.Address, texture = new()).IsNetworkError);
        Assert.True(texture.Texture == null);
    }

    public void Dispose()
    {
        HttpClient.DefaultProxy = _proxy;
        _game.Dispose();
    }

    /// <summary>Whether unread bytes have arrived; with <paramref name="whole"/>, also the end of the body.</summary>
    static bool HasArrived(WebRequest request, bool whole)
    {
        var body = TransferOf(request)!.Body;
        if (!body.TryRead(out var read)) return false;
        body.AdvanceTo(read.Buffer.Start);
        return !whole || read.IsCompleted;
    }

    [UnsafeAccessor(UnsafeAccessorKind.Field, Name = "_transfer")]
    static extern ref Transfer? TransferOf(WebRequest request);

    static TimeSpan Guard => TimeSpan.FromSeconds(20);

    static ScriptedServer Server(string answer, System.Security.Cryptography.X509Certificates.X509Certificate2? certificate = null) =>
        new((_, stream, stop) => stream.WriteAsync(Encoding.UTF8.GetBytes(answer), stop).AsTask(), certificate);

    WebRequest Get(string address, DownloadHandler? handler = null, bool secure = false)
    {
        var request = new WebRequest(address, handler) { SecureOnly = secure };
        request.Send();
        Wait(request);
        return request;
    }

    /// <summary>Steps frames of 0 seconds, so that no time-out runs.</summary>
    void Wait(WebRequest request) => Until(() => request.IsDone);

    void Until(Func<bool> isDone) => Assert.True(SpinWait.SpinUntil(() =>
    {
        _game.Step(1, 0);
        return isDone();
    }, Guard));
}
