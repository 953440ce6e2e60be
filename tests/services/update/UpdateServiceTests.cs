/*
 * Starts the local services on a temporary folder and checks over HTTP what the update service
 * answers. Each test puts its files with Put, sets Switches to bring about faults, and compares
 * the compact text that Get makes of status, range and body. The service has two base addresses, a
 * and b, which stand for a server and its backup and share their fault counts. Files and switches
 * can change while the service runs, so the tests set them after the constructor has started it.
 * The last test runs the same services as a separate program.
 */
using System;
using System.Diagnostics;
using System.IO;
using System.Linq;
using System.Net.Http;
using System.Text;
using System.Text.Json.Nodes;
using System.Threading;
using System.Threading.Tasks;
using Services;
using Xunit;

namespace Tests;

/// <summary>Uses the runtime's HTTP client, so that these tests don't depend on the game's.</summary>
public sealed class UpdateServiceTests : IDisposable
{
    const string Version = "twgp_b210628tw_android.txt";
    const string Server = "twgp_b210628tw_android_v01.txt";
    const string Index = "Index/main.json";
    /// <summary>
    /// Each digit equals its own offset, so a range can be read off the body: bytes 2 to 4 are
    /// "234".
    /// </summary>
    const string Digits = "0123456789";

    readonly TemporaryFolder _folder = new();
    readonly LocalServices _services;
    readonly HttpClient _client;

    public UpdateServiceTests()
    {
        Put("Files/digits", Digits);
        _services = LocalServices.Start(_folder.Path);
        // The certificate and the address exist only once the services run, so the client is made
        // after them.
        _client = Pinning(_services.CertificatePem);
        _client.BaseAddress = new(_services.Address);
    }

    /// <summary>
    /// The client goes first and the folder last, because the services still use the folder until
    /// they are disposed of.
    /// </summary>
    public void Dispose()
    {
        _client.Dispose();
        _services.Dispose();
        _folder.Dispose();
    }

    [Fact]
    public async Task The_documents_lead_from_the_base_address_to_servers_pictures_and_files()
    {
        Put("servers.json", """[{"serverName":"Reed \"Bank\"","serverStatus":2},{"serverName":"Far","loginServer":"far.example:1"}]""");
        Put("notices.json", """[{"head":"燈籠"}]""");
        Put("game-notices.json", """[{"imageUrl":"Pictures/a b.png"},{"imageUrl":""}]""");
        Put("Pictures/a b.png", "picture");
        Put("files.json", """[{"nimboFileList":[{"NimBoFilePath":"digits"}]}]""");
        var second = _services.UpdateAddresses.Split('|')[1];

        // Each member's value is a string that itself holds JSON, so it is parsed a second time.
        var document = (await Json(second + Server)).AsObject()
            .ToDictionary(member => member.Key, member => JsonNode.Parse((string)member.Value!)!);

        Assert.Equal(8, document.Count);
        var own = document["serverListInfo"]["serverGroup"]!;
        var game = _services.GameServer;
        // The first server names no address and gets those of the local game server; the second
        // keeps the one from its file.
        JsonNode?[] names = [own[0]!["serverName"], own[0]!["loginServer"], own[0]!["chatServer"], own[1]!["loginServer"]];
        Assert.Equal(["Reed \"Bank\"", $"127.0.0.1:{game.LoginEndPoint.Port}", $"127.0.0.1:{game.ChatEndPoint.Port}", "far.example:1"],
            names.Select(text => (string?)text));
        Assert.Equal("燈籠", (string?)document["announcementInfo"]["notices"]![0]!["head"]);
        // A relative picture address is completed with the base address of the request, while an
        // empty one stays empty.
        Assert.Equal([second + "Pictures/a b.png", ""],
            document["gameAnnouncement"]["notices"]!.AsArray().Select(notice => (string?)notice!["imageUrl"]));
        Assert.Equal("200 picture", await Get(second + "Pictures/a b.png"));
        var indexes = ((string)document["resourceInfo"]["resources"]![0]!["url"]!).Split('|');
        Assert.Equal(_services.UpdateAddresses.Split('|').Select(address => address + Index), indexes);
        var index = await Json(indexes[0]);
        var name = index["NimboIndexCollection"]![0]!["nimboFileList"]![0]!["NimBoFilePath"];
        Assert.Equal("200 " + Digits, await Get($"{index["NimboServerPath"]}/{name}"));
        Assert.Equal("200 " + Digits, await Get($"{index["NimboServerBackupPath"]}/{name}"));
        Assert.Equal(["/a/Files/digits", "/b/Files/digits"], _services.Served.TakeLast(2).Select(exchange => exchange.Path));
    }

    /// <summary>
    /// With "nothing" the packaged index and files are served, but a file without a packaged copy,
    /// like digits, still comes from Files. Names are case-sensitive, a query is ignored, and an
    /// escaped ".." doesn't lead out of Files. The list files.json isn't served itself, though
    /// wishes.json is.
    /// </summary>
    [Theory]
    [InlineData("", "a/white_" + Version, "200", "\"allowMinVersion\":\"x_V01\"")]
    [InlineData("old-client", "a/" + Version, "200", "\"allowMinVersion\":\"x_V02\"")]
    [InlineData("", "b/white_" + Server, "200", "\"success\":1")]
    [InlineData("closed", "a/" + Server, "200", "\"success\":0,\"tip\":\"The")]
    [InlineData("", "a/" + Index, "200", "updated")]
    [InlineData("nothing", "a/" + Index, "200", "packaged")]
    [InlineData("", "a/Files/changed", "200", "new")]
    [InlineData("nothing", "a/Files/changed", "200", "old")]
    [InlineData("nothing", "a/Files/digits", "200", Digits)]
    [InlineData("", "a/wishes.json?day=1", "200", "1204")]
    [InlineData("a-down", "a/Files/digits", "503", "")]
    [InlineData("a-down", "b/Files/digits", "200", Digits)]
    [InlineData("all-down", "b/" + Version, "503", "")]
    [InlineData("", "a/index/main.json", "404", "")]
    [InlineData("", "a/Files/unknown", "404", "")]
    [InlineData("", "a/Files/..%2Fwishes.json", "404", "")]
    [InlineData("", "a/files.json", "404", "")]
    [InlineData("", "c/" + Version, "404", "")]
    public async Task What_a_request_gets(string switches, string path, string status, string text)
    {
        Put("files.json", """["updated"]""");
        Put("packaged.json", """["packaged"]""");
        Put("Files/changed", "new");
        Put("Packaged/changed", "old");
        Put("wishes.json", "1204");
        _services.Switches = Switches.Parse(switches);

        var answer = await Get(path);

        Assert.StartsWith(status, answer);
        Assert.Contains(text, answer.Replace(@"\u0022", "\""));
    }

    [Fact]
    public async Task A_broken_list_is_an_error_that_names_its_file()
    {
        Put("notices.json", "[{");
        Assert.StartsWith("500 notices.json", await Get("a/" + Server));
    }

    /// <summary>
    /// The file has ten bytes. An end beyond it is cut to 9, "-3" means the last three bytes, a
    /// start at 10 can't be met and gives 416, and an unknown unit is ignored and brings the whole
    /// file.
    /// </summary>
    [Theory]
    [InlineData("", "bytes=0-", "206 bytes 0-9/10 0123456789")]
    [InlineData("", "bytes=9-", "206 bytes 9-9/10 9")]
    [InlineData("", "bytes=2-4", "206 bytes 2-4/10 234")]
    [InlineData("", "bytes=8-99", "206 bytes 8-9/10 89")]
    [InlineData("", "bytes=-3", "206 bytes 7-9/10 789")]
    [InlineData("", "bytes=10-", "416 bytes */10 ")]
    [InlineData("", "lines=some", "200 0123456789")]
    [InlineData("no-ranges", "bytes=4-", "200 0123456789")]
    public async Task Ranges(string switches, string range, string answer)
    {
        _services.Switches = Switches.Parse(switches);
        Assert.Equal(answer, await Get("a/Files/digits", range));
        var served = _services.Served.Single();
        // The expected values come from the answer's text: its first three letters are the status,
        // and the length of its last word is the number of bytes sent. The 416 answer ends in a
        // space, so its last word is empty and counts as 0.
        Assert.Equal((range, answer[..3], answer.Split(' ')[^1].Length), (served.Range, served.Status.ToString(), served.BytesSent));
    }

    /// <summary>"bbg" are three requests, by turns to the addresses a and b: two bad answers, then a good one.</summary>
    [Theory]
    [InlineData("bad-index=2", Index, "bbg")]
    [InlineData("bad-index", Index, "bbb")]
    [InlineData("bad-bytes=digits*1", "Files/digits", "bgg")]
    [InlineData("bad-bytes=digits", "Files/digits", "bbb")]
    [InlineData("bad-bytes=other,cut=other@1", "Files/digits", "g")]
    [InlineData("cut=digits@4", "Files/digits", "bgg")]
    public async Task Faults_count_over_both_addresses_and_from_when_they_are_set(string switches, string path, string turns)
    {
        // The good answer is fetched before a fault is set, and any difference from it, including
        // a broken-off body, counts as bad.
        var good = await Get("a/" + path);
        for (var round = 0; round < 2; round++)
        {
            // Setting the switches anew starts the count again, so the second round must look like
            // the first. With "bad-index=2", a and b each give one bad index and the third
            // request, to a, is good.
            _services.Switches = Switches.Parse(switches);
            var seen = "";
            for (var turn = 0; turn < turns.Length; turn++) seen += await Get($"{"ab"[turn % 2]}/{path}") == good ? 'g' : 'b';
            Assert.Equal(turns, seen);
        }
    }

    [Fact]
    public async Task A_cut_delivers_all_before_it_and_a_bad_byte_lies_where_every_hash_sees_it()
    {
        _services.Switches = Switches.Parse("cut=digits@4");
        // The cut counts the bytes sent, not the offset in the file: from offset 2, four bytes
        // "2345" arrive before the break, although the header announces 2 to 9.
        Assert.Equal("206 bytes 2-9/10 2345 (cut)", await Get("a/Files/digits", "bytes=2-"));
        Assert.Equal(4, _services.Served.Single().BytesSent);

        _services.Switches = Switches.Parse("bad-bytes=digits");
        // The wrong byte is the last one, and the length stays ten, so only a look at the content
        // can find it.
        Assert.Matches("^200 012345678[^9]$", await Get("a/Files/digits"));
    }

    [Fact]
    public async Task A_silent_service_keeps_the_request_until_it_ends()
    {
        _services.Switches = Switches.Parse("silent");
        // The request is left unawaited, and the switch may change only after the service has
        // taken it in; otherwise it would be answered normally.
        var waiting = Get("a/" + Version);
        Assert.True(SpinWait.SpinUntil(() => !_services.Served.IsEmpty, TimeSpan.FromSeconds(30)));
        _services.Switches = new();
        Assert.StartsWith("200", await Get("a/" + Version));
        Assert.False(waiting.IsCompleted);

        // Ending the services breaks the held request off. Dispose of this class calls the same
        // method again afterwards, so it must bear a second call.
        _services.Dispose();
        await Assert.ThrowsAsync<HttpRequestException>(() => waiting);
    }

    [Fact]
    public async Task All_transfers_share_the_rate()
    {
        Put("Files/large", new string('x', 50_000));
        // One transfer runs before the rate is set and the clock starts, which keeps first-time
        // costs out of the measurement.
        await Get("a/Files/large");
        _services.Switches = Switches.Parse("rate=1000000");
        var clock = Stopwatch.StartNew();

        var answers = await Task.WhenAll(Enumerable.Range(0, 4).Select(_ => Get("a/Files/large")));

        // Four times 50,000 bytes at 1,000,000 a second take 200 ms if the rate is shared, but
        // about 50 ms if each transfer had its own. The limit of 180 leaves room for inexact
        // timing.
        Assert.True(clock.ElapsedMilliseconds >= 180, $"200,000 bytes came in {clock.ElapsedMilliseconds} ms");
        // The length is that of "200 " and the 50,000 letters of the body.
        Assert.All(answers, answer => Assert.Equal(50_004, answer.Length));
    }

    /// <summary>
    /// A single wrong entry refuses the whole list, even beside a valid one as in "closed,fly", and
    /// the message quotes the part that is wrong.
    /// </summary>
    [Theory]
    [InlineData("closed,fly", "\"fly\": expected one of nothing, closed")]
    [InlineData("closed=1", "\"closed=1\"")]
    [InlineData("cut=tables", "\"cut=tables\"")]
    [InlineData("bad-bytes=*2", "\"bad-bytes=*2\"")]
    [InlineData("rate=-5", "expected a whole number, found \"-5\"")]
    [InlineData("pay=2", "\"pay=2\"")]
    public void A_wrong_switch_is_refused_with_the_reason(string list, string reason) =>
        Assert.Contains(reason, Assert.Throws<FormatException>(() => Switches.Parse(list)).Message);

    [Fact]
    public async Task As_a_program_it_tells_the_clients_settings_and_takes_switches_from_its_input()
    {
        Directory.CreateDirectory(_folder["content"]);
        string[] arguments = [Path.Combine(AppContext.BaseDirectory, "Services.dll"), "all", _folder["content"], "a-down"];
        using var program = Process.Start(new ProcessStartInfo("dotnet", arguments)
        {
            RedirectStandardInput = true,
            RedirectStandardOutput = true,
        })!;
        try
        {
            Assert.StartsWith("#", program.StandardOutput.ReadLine());
            // After the heading come three lines of the form export NAME='value'. Splitting at the
            // quotes puts "export NAME=" first and the value second.
            var settings = Enumerable.Range(0, 3)
                .Select(_ => program.StandardOutput.ReadLine()!.Split('\''))
                .ToDictionary(line => line[0], line => line[1]);
            using var client = Pinning(File.ReadAllText(settings["export VELTRA_UPDATE_CERTIFICATE="]));
            var address = settings["export VELTRA_UPDATE_SERVICE="].Split('|')[0] + Version;
            Assert.Equal(503, (int)(await client.GetAsync(address)).StatusCode);

            program.StandardInput.WriteLine("old-client");
            // The program answers a line of switches with a line of its own. Reading it makes sure
            // that the new switches hold before the next request; they replace "a-down", so
            // address a answers again.
            program.StandardOutput.ReadLine();
            Assert.Contains("x_V02", await client.GetStringAsync(address));
        }
        finally
        {
            program.Kill();
        }
    }

    /// <summary>
    /// Accepts a server only if its certificate's PEM text equals the given one exactly, so a
    /// certificate without a known issuer works, but even an added line break would be refused.
    /// </summary>
    static HttpClient Pinning(string pem) =>
        new(new HttpClientHandler { ServerCertificateCustomValidationCallback = (_, shown, _, _) => shown!.ExportCertificatePem() == pem });

    void Put(string name, string text)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(_folder[name])!);
        File.WriteAllText(_folder[name], text);
    }

    async Task<JsonNode> Json(string address) => JsonNode.Parse(await _client.GetStringAsync(address))!;

    /// <summary>The answer as "206 bytes 2-9/10 2345 (cut)": status, range if there is one, body, and whether it broke off.</summary>
    async Task<string> Get(string address, string? range = null)
    {
        using var request = new HttpRequestMessage(HttpMethod.Get, address);
        // Adding it without validation lets through a malformed range such as "lines=some", which
        // the typed header would reject.
        if (range is not null) request.Headers.TryAddWithoutValidation("Range", range);
        // Returning at the headers leaves the body to be copied below. If the client buffered it,
        // a cut would make SendAsync throw and the bytes before it would be lost.
        using var answer = await _client.SendAsync(request, HttpCompletionOption.ResponseHeadersRead);
        var body = new MemoryStream();
        var end = "";
        try { await (await answer.Content.ReadAsStreamAsync()).CopyToAsync(body); }
        catch (IOException) { end = " (cut)"; }
        // Trim drops the space left when there is no range. A space then always precedes the body,
        // so an empty one gives "503 ".
        return $"{(int)answer.StatusCode} {answer.Content.Headers.ContentRange}".Trim()
            + $" {Encoding.Latin1.GetString(body.ToArray())}{end}";
    }
}
