/*
 * The logger is driven through its console lines, its device log files and its uploads to an FTP
 * server that runs inside the test. The upload target comes from environment variables, which
 * belong to the whole process, so they are cleared before and after each test. Tests that expect
 * an upload call Sink before they log, then join the latest upload before looking at what arrived.
 * Files and Read show the persistent folder as plain strings for comparison.
 */
using System;
using System.IO;
using System.Linq;
using System.Text;
using System.Text.RegularExpressions;
using Engine;
using KZ;
using Services;
using Xunit;

namespace Tests;

public sealed class LoggerTests : IDisposable
{
    /// <summary>
    /// Both files get a line per message, but an error's stack trace goes to More and not to Less.
    /// </summary>
    const string Less = "KZDeviceLog.log", More = "KZDeviceLog_More.log";

    readonly TestGame _game = new();

    /// <summary>
    /// The game is already running here, since field initialisers come before the constructor's
    /// body. Clearing the variables keeps a server configured on the machine from receiving test
    /// logs.
    /// </summary>
    public LoggerTests() => SetServer(null);

    public void Dispose()
    {
        SetServer(null);
        _game.Dispose();
    }

    /// <summary>A call, the lowest log level that shows it, and its line.</summary>
    public static TheoryData<Action, int, LogKind, string> Lines => new()
    {
        { () => Logger.LogLine("{0:F1} of {1}", 1.26, 2), 2, LogKind.Log, "<color=#107775>[L]-@12.3-30-1.3 of 2</color>" },
        { () => Logger.LogLine("a {table} of {0}", 2), 2, LogKind.Log, "<color=#107775>[L]-@12.3-30-a {table} of {0}</color>" },
        { () => Logger.LogDetail("{0}"), 5, LogKind.Log, "<color=#107775>[D]-@12.3-30-{0}</color>" },
        { () => Logger.LogErr("lost"), 0, LogKind.Error, "<color=#107775>[E]-@12.3-30-lost</color>" },
        { () => Logger.LogLineChannel("Net", "{0}", 7), 2, LogKind.Log, "Channel:Net[L]7" },
        { () => Logger.LogDetailChannel("Net", "{0}", 7), 5, LogKind.Log, "Channel:Net[D]7" },
        { () => Logger.LogDetailChannel(LoggerChannel.Battle, "{0}", 7), 0, LogKind.Log, "Channel:Battle7" },
        { () => Logger.LogBreak("{0}", 7), 5, LogKind.Error, "[E]Battle7" },
    };

    /// <summary>
    /// Each call is tried one level too low, where it must stay silent, and then at its own level.
    /// Assert.Single covers both halves. Level 0 has nothing below it to try, so the first call is
    /// skipped. In the expected lines the time 12.34 is shown as 12.3 and the frame rate as 30. A
    /// text that is no valid format, such as "a {table} of {0}", comes out unchanged.
    /// </summary>
    [Theory]
    [MemberData(nameof(Lines))]
    public void A_console_line_and_its_level(Action write, int level, LogKind kind, string expected)
    {
        AppHelper.time = 12.34f;
        AppHelper.framePerSecond = 30;
        Logger.LogLevel = level - 1;
        if (level > 0) write();
        Logger.LogLevel++;
        write();
        Assert.Equal((kind, expected), Assert.Single(_game.Log));
    }

    [Fact]
    public void The_device_log_takes_the_lines_of_all_threads_once_and_without_markup()
    {
        // The second call must not subscribe again, or each line would appear twice in the file.
        Logger.InitFtpLogger();
        Logger.InitFtpLogger();
        // The lone half of a surrogate pair has no UTF-8 form, so it arrives as the replacement
        // character U+FFFD.
        Log.Line("a <b>bold</b> word \ud83d");
        MainThreadTask.Run(() => Logger.LogErr("from afar")).Wait();
        Assert.Equal($"{Less} {More}", Files());
        Assert.Equal("a bold word \ufffd\n[E]-@0.0-0-from afar\n", Read(Less));
        Assert.Matches($"from afar\n +at (?s).*{nameof(MainThreadTask)}", Read(More));
    }

    [Fact]
    public void A_full_disk_ends_the_device_log()
    {
        // On Linux /dev/full can be opened, but each write to it fails for lack of space. The
        // first line is in Less when More fails, and the second no longer reaches Less.
        File.CreateSymbolicLink(PathOf(More), "/dev/full");
        Logger.InitFtpLogger();
        Log.Line("first");
        Log.Line("second");
        Assert.Equal("first\n", Read(Less));
    }

    /// <summary>
    /// The files that are there before, each of which contains its own name; then what the files of the last run contain afterwards, in the
    /// order in which they are sent.
    /// </summary>
    [Theory]
    [InlineData($"{Less} {More} KZDeviceLog_Old.log", $"{Less} {More}", true)]
    [InlineData($"{Less} KZDeviceLog_More_Old.log", Less, true)]
    [InlineData($"{More} KZDeviceLog_Old.log", "KZDeviceLog_Old.log", false)]
    public void The_last_run_is_set_aside_and_sent(string before, string old, bool sent)
    {
        // The server has to be set before InitFtpLogger, which starts the upload of the last run's
        // files.
        using var sink = Sink(encrypted: true);
        // Each file holds its own name, so its content later tells where it came from. In the
        // second case Less becomes the old log and the stale KZDeviceLog_More_Old.log disappears.
        // In the third there is no Less, so nothing is set aside or sent and the existing old log
        // stays.
        foreach (var name in before.Split()) File.WriteAllText(PathOf(name), name);
        Logger.InitFtpLogger();
        LogUpload.Latest?.Join();
        Log.Line("new");
        Assert.Equal("new\n", Read(Less));
        var kept = new[] { "KZDeviceLog_Old.log", "KZDeviceLog_More_Old.log" }.Where(Files().Contains);
        Assert.Equal(old, string.Join(' ', kept.Select(Read)));
        // The name follows the five characters of "STOR " in the command, and the order of the
        // commands is the order of sending.
        var names = sink.Lines.Where(line => line.StartsWith("STOR ")).Select(line => line[5..]).ToArray();
        Assert.Equal(sent ? old : "", string.Join(' ', names.Select(name => Encoding.UTF8.GetString(sink.Files[name]))));
        Assert.All(names, name => Assert.Matches(@"^clientProject/Log[\w.]*-KZDeviceLog(_More)?_Old-\d+-\d+\.log$", name));
    }

    [Fact]
    public void A_log_file_that_cannot_be_opened_leaves_the_game_alone()
    {
        // A directory in the place of More makes opening it fail. Less exists by then but stays
        // empty, so the log needs both files.
        Directory.CreateDirectory(PathOf(More));
        Logger.InitFtpLogger();
        Log.Line("unheard");
        Assert.Equal("", Read(Less));
    }

    [Theory]
    [InlineData("1", 1)]
    [InlineData(null, 0)]
    public void A_battle_log_goes_to_a_plain_server_only_when_that_is_allowed_and_under_a_harmless_name(string? plain, int sent)
    {
        using var sink = Sink(encrypted: false, plain);
        File.WriteAllText(PathOf("battle.log"), "round 3");
        // The id holds path separators and a line break, which would otherwise end the FTP command
        // and begin another. The characters are replaced one for one: "/../7" becomes "_.__7", and
        // the line break becomes two underscores.
        Logger.UploadBattleErrorLog("battle.log", "/../7\r\nDELE x");
        LogUpload.Latest!.Join();
        Assert.Equal(("KZBattleErrorLog_old.log", "round 3"), (Files(), Read("KZBattleErrorLog_old.log")));
        const string Harmless = @"^clientProject/Log[\w.]*-KZBattleErrorLog_old-_\.__7__DELE_x-\d+-\d+\.log$";
        Assert.Equal(sent, sink.Files.Keys.Count(name => Regex.IsMatch(name, Harmless)));
        // The user name is sent only if the upload is allowed, so the refusal comes before the
        // login. One warning takes the place of the upload.
        Assert.Equal(sent, sink.Lines.Count(line => line.Contains("keeper")));
        Assert.Equal(1 - sent, _game.Log.Count(line => line.Kind == LogKind.Warning));
        Assert.DoesNotContain(_game.Log, line => Regex.IsMatch(line.Text, @"keeper|lantern|127\.0"));
    }

    [Fact]
    public void A_file_outside_the_persistent_folder_is_no_battle_log()
    {
        // The file really exists, one folder above the persistent one. The refusal is therefore
        // about its place and not about a missing file.
        File.WriteAllText(PathOf("../secret"), "");
        Logger.UploadBattleErrorLog("../secret", "7");
        Assert.Equal("", Files());
        Assert.Contains("../secret", Assert.Single(_game.Log).Text);
    }

    /// <summary>
    /// The certificate is made for this server alone, so it is pinned before an upload connects. A
    /// null certificate gives a server without encryption. The caller disposes of the server.
    /// </summary>
    static FtpServer Sink(bool encrypted, string? plain = null)
    {
        var certificate = encrypted ? ScriptedServer.MakeCertificate() : null;
        if (certificate is not null) Certificates.Pin(certificate.ExportCertificatePem());
        var sink = new FtpServer(certificate);
        SetServer(sink.Host, "keeper", "lantern", plain);
        return sink;
    }

    /// <summary>
    /// A null value deletes the variable, so SetServer(null) clears all four.
    /// </summary>
    static void SetServer(string? server, string? user = null, string? password = null, string? plain = null)
    {
        foreach (var (name, value) in new[] { ("SERVER", server), ("USER", user), ("PASSWORD", password), ("PLAIN", plain) })
            Environment.SetEnvironmentVariable("LOG_UPLOAD_" + name, value);
    }

    static string PathOf(string name) => Path.Join(Application.PersistentPath, name);

    /// <summary>
    /// Ordinal order does not depend on the culture. It puts "KZDeviceLog.log" before
    /// "KZDeviceLog_More.log", because a dot sorts before an underscore.
    /// </summary>
    static string Files() =>
        string.Join(' ', Directory.GetFiles(Application.PersistentPath).Select(Path.GetFileName).Order(StringComparer.Ordinal));

    static string Read(string name)
    {
        // The logger still has the file open for writing, so the reader must share write access or
        // the opening fails.
        using var reader = new StreamReader(new FileStream(PathOf(name), FileMode.Open, FileAccess.Read, FileShare.ReadWrite));
        return reader.ReadToEnd().ReplaceLineEndings("\n");
    }
}
