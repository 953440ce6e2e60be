/*
 * Builds the JSON texts that Route sends for the version, server and index addresses.
 * VersionDocument needs only constants and switches; the others also read files from the service's
 * folder on each call, so an edited list shows in the next answer. List parses such a file,
 * Servers and GameNotices complete its entries, and a bad one ends as an exception that Answer
 * turns into a 500.
 */
using System;
using System.IO;
using System.Linq;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Services;

// Written out literally: documents made of the client's own records would share its mistakes.
sealed partial class UpdateService
{
    /// <summary>
    /// Goes into a JSON string unescaped, so it must not contain quotes or backslashes.
    /// </summary>
    const string ClosedTip = "The lake is closed while the lanterns are mended. Please come back in an hour.";
    const string OnlyServer = """[{"serverName":"Willow Harbour","serverStatus":0,"serverMark":0,"group":1,"upholdText":""}]""";

    static string VersionDocument(Switches switches) => $$"""
        {"status":200,"clientVersionInfos":[{"internalCode":"{{InternalCode}}","allowMinVersion":"{{MinVersion(switches)}}",
        "curMaxVersion":"{{InternalCode}}","url":"https://lanternfall.example/download","marketUrl":""}]}
        """;

    static string MinVersion(Switches switches) => switches.OldClient ? "x_V02" : "x_V01";

    /// <summary>Each of its members is a document of its own, as text.</summary>
    string ServerDocument(Switches switches, string side) => JsonSerializer.Serialize(new
    {
        serverListInfo = $$"""{"status":200,"serverGroup":{{Servers()}}}""",
        resourceInfo = $$"""{"resources":[{"version":1,"mark":4,"url":"{{Base("a")}}{{IndexName}}|{{Base("b")}}{{IndexName}}"}]}""",
        channelReviewInfo = """{"status":200,"open":0}""",
        loginNoticeInfo = switches.Closed
            ? $$"""{"status":200,"success":0,"tip":"{{ClosedTip}}"}"""
            : """{"status":200,"success":1,"tip":""}""",
        announcementInfo = $$"""{"notices":{{List("notices.json").ToJsonString()}}}""",
        gameAnnouncement = $$"""{"notices":{{GameNotices(side)}}}""",
        shareSettings = """{"fb":"1","line":"1"}""",
        enableForceLoginInfo = """{"status":200,"open":1}""",
    });

    /// <summary>
    /// The file's text goes in unparsed: a malformed one reaches the client as it is, where List
    /// would throw. A missing file counts as an empty list.
    /// </summary>
    string IndexDocument(Switches switches) => $$"""
        {"NimboServerPath":"{{Base("a")}}Files","NimboServerBackupPath":"{{Base("b")}}Files","NimboRelatedPath":"",
        "NimboIndexCollection":{{Read(switches.Nothing ? "packaged.json" : "files.json") ?? "[]"}}}
        """;

    string Servers()
    {
        var servers = List("servers.json", OnlyServer);
        foreach (var server in servers.OfType<JsonObject>())
        {
            // TryAdd keeps an address that servers.json already gives; OnlyServer has neither and
            // gets both.
            server.TryAdd("loginServer", services.GameServer.LoginEndPoint.ToString());
            server.TryAdd("chatServer", services.GameServer.ChatEndPoint.ToString());
        }
        return servers.ToJsonString();
    }

    /// <summary>The service's own pictures are fetched from the same address as the document.</summary>
    string GameNotices(string side)
    {
        var notices = List("game-notices.json");
        // Only relative pictures change: for side "b", "Pictures/x.png" gets Base("b") in front,
        // while a full address stays.
        foreach (var notice in notices.OfType<JsonObject>())
            if ((string?)notice["imageUrl"] is { } picture && picture.StartsWith("Pictures/", StringComparison.Ordinal))
                notice["imageUrl"] = Base(side) + picture;
        return notices.ToJsonString();
    }

    string Base(string side) => $"{services.Address}{side}/";

    /// <summary>
    /// A missing file gives the fallback, but one without an array is an error: {} in notices.json
    /// throws "notices.json: expected a list". The catch adds the name to syntax errors too.
    /// </summary>
    JsonArray List(string name, string otherwise = "[]")
    {
        try { return JsonNode.Parse(Read(name) ?? otherwise) as JsonArray ?? throw new JsonException("expected a list"); }
        catch (JsonException e) { throw new JsonException($"{name}: {e.Message}"); }
    }

    string? Read(string name) => Find("", name) is { } file ? File.ReadAllText(file) : null;
}
