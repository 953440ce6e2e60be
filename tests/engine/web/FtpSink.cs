using System;
using System.Collections.Concurrent;
using System.IO;
using System.Net;
using System.Net.Security;
using System.Net.Sockets;
using System.Security.Cryptography.X509Certificates;
using System.Threading.Tasks;

namespace Tests.engine.web;

/// <summary>An FTP server on this machine that takes files, encrypted when it has a certificate, and keeps all that it was told.</summary>
public sealed class FtpSink : IDisposable
{
    readonly TcpListener _listener = new(IPAddress.Loopback, 0);
    readonly X509Certificate2? _certificate;

    public FtpSink(X509Certificate2? certificate = null)
    {
        _certificate = certificate;
        _listener.Start();
        Task.Run(async () =>
        {
            while (true)
            {
                var client = await _listener.AcceptTcpClientAsync();
                _ = Task.Run(() => Serve(client));
            }
        });
    }

    public string Host => _listener.LocalEndpoint.ToString()!;

    /// <summary>Every line, with its arguments.</summary>
    public ConcurrentQueue<string> Lines { get; } = [];

    public ConcurrentDictionary<string, byte[]> Files { get; } = [];

    public void Dispose() => _listener.Dispose();

    void Serve(TcpClient client)
    {
        using var connection = client;
        var (stream, isSecret, data) = ((Stream)client.GetStream(), false, default(TcpListener));
        var (reader, writer) = Open(stream);
        writer.WriteLine("220 Ready");
        while (reader.ReadLine() is { } line)
        {
            Lines.Enqueue(line);
            var (command, argument) = line.Split(' ', 2) is [var c, var a] ? (c, a) : (line, "");
            switch (command)
            {
                case "AUTH" when _certificate is not null:
                    writer.WriteLine("234 Go on");
                    (reader, writer) = Open(Encrypt(stream));
                    break;
                case "PROT":
                    isSecret = argument == "P";
                    writer.WriteLine("200 Fine");
                    break;
                case "EPSV":
                    data = new(IPAddress.Loopback, 0);
                    data.Start();
                    writer.WriteLine($"229 Here (|||{((IPEndPoint)data.LocalEndpoint).Port}|)");
                    break;
                case "STOR":
                    writer.WriteLine("150 Send it");
                    Files[argument] = Receive(data!, isSecret);
                    writer.WriteLine("226 Got it");
                    break;
                default: writer.WriteLine(Reply(command)); break;
            }
        }
    }

    static string Reply(string command) => command switch
    {
        "USER" => "331 And the password?",
        "PASS" => "230 Welcome",
        "PWD" => "257 \"/\"",
        "SYST" => "215 UNIX",
        "PBSZ" or "TYPE" => "200 Fine",
        "CWD" => "250 Fine",
        "FEAT" => "211-Also\r\n SIZE\r\n EPSV\r\n211 End",
        "SIZE" => "550 No such file",
        "MKD" => "257 Made",
        "QUIT" => "221 Bye",
        _ => "502 No",
    };

    byte[] Receive(TcpListener listener, bool isSecret)
    {
        using var client = listener.AcceptTcpClient();
        listener.Dispose();
        using var file = new MemoryStream();
        using Stream stream = isSecret ? Encrypt(client.GetStream()) : client.GetStream();
        stream.CopyTo(file);
        return file.ToArray();
    }

    SslStream Encrypt(Stream stream)
    {
        var secure = new SslStream(stream);
        secure.AuthenticateAsServer(_certificate!);
        return secure;
    }

    static (StreamReader, StreamWriter) Open(Stream stream) => (new(stream), new(stream) { NewLine = "\r\n", AutoFlush = true });
}
