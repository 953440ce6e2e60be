/*
 * Serves files from memory over FTP, on a free port of the loopback address. The constructor
 * starts listening and runs Accept, which gives each client a thread of its own in Serve; that
 * thread reads one command at a time and answers it before the next. Contents travel over a second
 * connection: EPSV opens a listener for it, and the STOR, RETR, LIST or NLST that follows uses it
 * up in Transfer. Commands that need no such connection are answered by Reply. The dictionaries
 * are shared by the connections and the owner of the server, so a change shows at the next
 * command.
 */
using System;
using System.Collections.Concurrent;
using System.IO;
using System.Linq;
using System.Net;
using System.Net.Security;
using System.Net.Sockets;
using System.Security.Cryptography.X509Certificates;
using System.Text;
using System.Threading;
using System.Threading.Tasks;

namespace Services;

/// <summary>
/// An FTP server on this machine with its files in memory. It encrypts when it has a certificate, and keeps every line that it was sent.
/// </summary>
public sealed class FtpServer : IDisposable
{
    readonly TcpListener _listener = new(IPAddress.Loopback, 0);
    /// <summary>
    /// Null without a certificate; AUTH then falls to the default case and is turned down.
    /// </summary>
    readonly SslStreamCertificateContext? _certificate;
    /// <summary>
    /// Has two uses: it ends Accept, and it wakes the threads that Send holds for a silent fault.
    /// </summary>
    readonly CancellationTokenSource _stop = new();

    public FtpServer(X509Certificate2? certificate = null)
    {
        // Once, or every connection would search the machine's stores for its chain.
        if (certificate is not null) _certificate = SslStreamCertificateContext.Create(certificate, null, offline: true);
        _listener.Start();
        Host = _listener.LocalEndpoint.ToString()!;
        Task.Run(Accept);
    }

    /// <summary>Address and port.</summary>
    public string Host { get; }

    /// <summary>The only password that is accepted; null accepts any.</summary>
    public string? Password { get; set; }

    /// <summary>Older servers don't know the command "SIZE".</summary>
    public bool TellsSizes { get; init; } = true;

    /// <summary>Every line, with its arguments.</summary>
    public ConcurrentQueue<string> Lines { get; } = [];

    /// <summary>By their paths, such as "logs/a.log".</summary>
    public ConcurrentDictionary<string, byte[]> Files { get; } = [];

    /// <summary>Folders that were made; those of the files exist anyway.</summary>
    public ConcurrentDictionary<string, bool> Folders { get; } = [];

    /// <summary>Faults by the path of the file.</summary>
    public ConcurrentDictionary<string, FtpFault> Faults { get; } = [];

    public void Dispose()
    {
        // Stops the pending accept and releases transfers that have fallen silent. Connections in
        // progress go on until their clients close them.
        _stop.Cancel();
        _listener.Dispose();
    }

    async Task Accept()
    {
        while (!_stop.IsCancellationRequested)
        {
            var client = await _listener.AcceptTcpClientAsync(_stop.Token);
            // A separate thread, because it blocks on each command.
            _ = Task.Factory.StartNew(() => Serve(client), TaskCreationOptions.LongRunning);
        }
    }

    void Serve(TcpClient client)
    {
        using var connection = client;
        var stream = client.GetStream();
        var isSecret = false;
        // Set by EPSV and good for one transfer, because Transfer disposes it. A client must
        // therefore send EPSV before each STOR, RETR, LIST or NLST.
        TcpListener? data = null;
        var (reader, writer) = Open(stream);
        writer.WriteLine("220 Ready");
        // Null means that the client has closed the connection. QUIT only gets its reply; the loop
        // still ends here.
        while (reader.ReadLine() is { } line)
        {
            Lines.Enqueue(line);
            // Splits at the first space only, so "RETR logs/my file.log" keeps the space in its
            // path. A bare "PWD" has an empty argument.
            var (command, argument) = line.Split(' ', 2) is [var c, var a] ? (c, a) : (line, "");
            // Makes paths match the keys of Files and Folders: "/logs/" becomes "logs", and the
            // root becomes "".
            var path = argument.Trim('/');
            switch (command)
            {
                case "AUTH" when _certificate is not null:
                    // Must leave through the old writer, in plain text: the client starts its
                    // handshake only after this reply. From then on, the new reader and writer
                    // carry the commands.
                    writer.WriteLine("234 Go on");
                    (reader, writer) = Open(Encrypt(stream));
                    break;
                case "PROT":
                    // Holds for the data connections that follow, not for the commands.
                    isSecret = argument == "P";
                    writer.WriteLine("200 Fine");
                    break;
                case "EPSV":
                    data = new(IPAddress.Loopback, 0);
                    data.Start();
                    // The client learns only the port, as in "229 Here (|||50123|)", and uses the
                    // address it already has.
                    writer.WriteLine($"229 Here (|||{((IPEndPoint)data.LocalEndpoint).Port}|)");
                    break;
                case "STOR":
                    writer.WriteLine("150 Send it");
                    // The file appears, or replaces an older one, only once the client has closed
                    // the data connection.
                    Files[path] = Transfer(data!, isSecret, Receive);
                    writer.WriteLine("226 Got it");
                    break;
                // A missing or refused file fails this guard and goes to the default case, so no
                // data connection is awaited.
                case "RETR" when Files.TryGetValue(path, out var file) && !IsRefused(path):
                    writer.WriteLine("150 Here it comes");
                    Transfer(data!, isSecret, target => Send(target, path, file));
                    // For a silent fault this line comes only after Dispose, since Send blocks
                    // until then.
                    writer.WriteLine(Faults.ContainsKey(path) ? "426 Cut" : "226 That was all");
                    break;
                case "LIST" or "NLST":
                    writer.WriteLine("150 Here it comes");
                    // The empty path keeps a fault that is set for the listed folder's path from
                    // cutting the listing.
                    Transfer(data!, isSecret, target => Send(target, "", Encoding.UTF8.GetBytes(List(path, details: command == "LIST"))));
                    writer.WriteLine("226 That was all");
                    break;
                default: writer.WriteLine(Reply(command, argument, path)); break;
            }
        }
    }

    /// <summary>
    /// Gives the replies that need no data connection. CWD is accepted but not remembered, so
    /// clients have to name paths from the root. RMD removes only a folder that was made and that
    /// List finds empty.
    /// </summary>
    string Reply(string command, string argument, string path) => command switch
    {
        "USER" => "331 And the password?",
        "PASS" => Password is null || Password == argument ? "230 Welcome" : "530 No",
        "PWD" => "257 \"/\"",
        "SYST" => "215 UNIX",
        "PBSZ" or "TYPE" => "200 Fine",
        "CWD" => "250 Fine",
        "FEAT" => $"211-Also\r\n{(TellsSizes ? " SIZE\r\n" : "")} EPSV\r\n UTF8\r\n211 End",
        "SIZE" when TellsSizes => Files.TryGetValue(path, out var file) && !IsRefused(path) ? $"213 {file.Length}" : "550 No such file",
        "MKD" => Folders.TryAdd(path, true) ? "257 Made" : "550 It exists",
        "RMD" => List(path, details: false) == "" && Folders.TryRemove(path, out _) ? "250 Gone" : "550 Not an empty folder",
        "DELE" => Files.TryRemove(path, out _) ? "250 Gone" : "550 No such file",
        "QUIT" => "221 Bye",
        _ => "502 No",
    };

    /// <summary>
    /// Only this fault hides a file. With the other two, SIZE still tells the full length and the
    /// transfer fails later.
    /// </summary>
    bool IsRefused(string path) => Faults.TryGetValue(path, out var fault) && fault == FtpFault.Refused;

    /// <summary>What lies directly in a folder: names, or lines of date, time, size or mark, and name.</summary>
    string List(string folder, bool details)
    {
        // The slash at the end keeps "logs" from matching "logs2/a.log".
        var start = folder == "" ? "" : folder + "/";
        var files = from file in Files
                    where file.Key.StartsWith(start)
                    select (Below: file.Key[start.Length..], Size: file.Value.Length);
        // The added slash marks these as folders for the query below, as if a file lay in them.
        var folders = from made in Folders.Keys
                      where made.StartsWith(start)
                      select (Below: made[start.Length..] + "/", Size: 0);
        // Whatever has a slash in its rest is shown as the folder before it. With "logs/a.log",
        // "logs/old/b.log" and "logs/old/c.log", the folder "logs" gives "a.log", "old" and "old";
        // Distinct then leaves one "old".
        var lines = from entry in files.Concat(folders)
                    let end = entry.Below.IndexOf('/')
                    let name = end < 0 ? entry.Below : entry.Below[..end]
                    orderby name
                    select details ? $"07-01-26  09:30AM  {(end < 0 ? entry.Size : "<DIR>"),12} {name}\r\n" : name + "\r\n";
        return string.Concat(lines.Distinct());
    }

    /// <summary>
    /// Waits for the client to connect, then runs the transfer on that connection. The stream is
    /// closed on return, which tells the client that the data has ended, and only then does Serve
    /// write the closing reply.
    /// </summary>
    T Transfer<T>(TcpListener listener, bool isSecret, Func<Stream, T> transfer)
    {
        using var client = listener.AcceptTcpClient();
        listener.Dispose();
        using Stream stream = isSecret ? Encrypt(client.GetStream()) : client.GetStream();
        return transfer(stream);
    }

    static byte[] Receive(Stream source)
    {
        // No length is sent beforehand, so the copy ends when the client closes its side.
        using var file = new MemoryStream();
        source.CopyTo(file);
        return file.ToArray();
    }

    /// <summary>
    /// Sends the whole file, or half of it if a fault is set for the path: of 5 bytes, 2 go out.
    /// The result tells whether it was whole.
    /// </summary>
    bool Send(Stream target, string path, byte[] file)
    {
        var isWhole = !Faults.TryGetValue(path, out var fault);
        target.Write(file, 0, isWhole ? file.Length : file.Length / 2);
        target.Flush();
        // Keeps the connection open without sending, and its thread blocked, until Dispose
        // cancels.
        if (!isWhole && fault == FtpFault.Silent) _stop.Token.WaitHandle.WaitOne();
        return isWhole;
    }

    /// <summary>
    /// Blocks until the handshake is done, and needs a certificate.
    /// </summary>
    SslStream Encrypt(Stream stream)
    {
        var secure = new SslStream(stream);
        secure.AuthenticateAsServer(new SslServerAuthenticationOptions { ServerCertificateContext = _certificate });
        return secure;
    }

    /// <summary>
    /// Each reply has to leave at once, because the client waits for it before it goes on.
    /// </summary>
    static (StreamReader, StreamWriter) Open(Stream stream) => (new(stream), new(stream) { NewLine = "\r\n", AutoFlush = true });
}
