/*
 * Gives a device altered documents and checks how the update ends, what it asks for and what it
 * tells the player. A test first changes entries in Embedded or Served, then calls Update, which
 * plays the update and returns its outcome as text, either Finished or an error. Asked, Notice and
 * Recorded then show the requests, the notice with its callbacks, and the files noted as
 * downloaded. Retry goes on from a failed update on the same device.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using Engine;
using KZ;
using Xunit;
using static Tests.UpdatingDevice;

namespace Tests;

/// <summary>The hot update from the version document to the indexes.</summary>
public sealed class UpdateDocumentTests(UpdatePackage package) : IClassFixture<UpdatePackage>, IDisposable
{
    /// <summary>
    /// xUnit creates this class anew for each test, so each has its own device, while the package
    /// is built once and shared.
    /// </summary>
    readonly UpdatingDevice _device = new(package);

    public void Dispose() => _device.Dispose();

    [Theory]
    [InlineData(VersionDocument, null, "404")]
    [InlineData(VersionDocument, "", "Version Index Error")]
    [InlineData(ServerDocument, null, "404")]
    [InlineData(ServerDocument, "<html>", "Server Document Error")]
    [InlineData("resourceInfo", """{"resources":[{"version":"2"}]}""", "Server Document Error")]
    [InlineData("serverListInfo", """{"serverGroup":[null,{"serverName":"no login"}]}""", "no available server")]
    [InlineData("channelReviewInfo", null, "ChannelReview Index Error")]
    [InlineData("loginNoticeInfo", """{"status":500,"success":1}""", "RspNotice Index Error")]
    [InlineData("index", "<html>", "Index File Failed")]
    public void A_bad_document_stops_the_update_with_nothing_saved_until_a_retry_finds_a_good_one(string name, string? text, string error)
    {
        // A name that Embedded knows is replaced there, and any other is set among the served
        // documents.
        var documents = _device.Embedded.ContainsKey(name) ? _device.Embedded : (IDictionary<string, string?>)_device.Served;
        // Whether the entry existed has to be remembered, because null is a value of its own: it
        // makes a served document fail with 404. An entry that was absent must be removed again,
        // not set to null.
        bool had = documents.TryGetValue(name, out string? good);
        documents[name] = text;
        Assert.Contains(error, _device.Update());
        _device.StaysQuiet();
        // Pausing comes before the search for files, so that a file written on a pause would be
        // found too.
        Application.Pause(true);
        Assert.Empty(Directory.GetFiles(_device[""], "_HU2*"));

        if (had) documents[name] = good;
        else documents.Remove(name);
        Assert.Equal(Finished, _device.Retry());
        Assert.Contains("changed", _device.Recorded);
    }

    [Fact]
    public void The_server_document_fills_the_server_list_and_the_context_and_needs_no_resources()
    {
        ServerListInstance.InitList();
        // Without resources there are no indexes to fetch, so the two documents are the whole of
        // Asked.
        _device.Embedded["resourceInfo"] = null;
        _device.Embedded["serverListInfo"] = """
            {"serverGroup":[
              {"serverName":"A","loginServer":"a:1","chatServer":"c:2","serverStatus":3,"serverMark":4,"group":5,"upholdText":"soon"},
              {"serverName":"dropped"},
              {"serverName":"B","loginServer":"b:port","chatServer":"c:1:2"}
            ]}
            """;
        _device.Embedded["channelReviewInfo"] = _device.Embedded["enableForceLoginInfo"] = """{"status":200,"open":1}""";
        _device.Embedded["announcementInfo"] = """{"notices":[{"signor":"us"}]}""";
        _device.Embedded["gameAnnouncement"] = """{"notices":[{"btnText":"Go"}]}""";
        _device.Embedded["shareSettings"] = """{"inFeed":"1","qq":"true","wx":"1"}""";

        Assert.Equal(Finished, _device.Update());
        Assert.Equal([VersionDocument, ServerDocument], _device.Asked);
        // "dropped" has no login server and is left out. "b:port" has no numeric port and "c:1:2"
        // has one colon too many, so both become an empty host with port -1; the missing numbers
        // of B become 0.
        Assert.Equal(["A a:1 c:2 3 4 5 soon", "B :-1 :-1 0 0 0 "], ServerListInstance.CurrentServerList.Select(s =>
            $"{s.serverName} {s.loginHost}:{s.loginPort} {s.chatHost}:{s.chatPort} "
            + $"{s.loginStatus} {s.loginMark} {s.serverGroup} {s.upholdText}"));
        Assert.True(KZNetWorkContext.IsChannelReview && KZNetWorkContext.IsEnableForceLogin);
        Assert.Equal(("us", "Go"), (Utils.GetAnnouncementList()![0].signor, Utils.GetGameAnnouncementList()![0].btnText));
        // "1" switches a channel on and "true" does not, so "qq" is missing. The result has its
        // own order, "wx" before "inFeed", whatever the order in the document.
        Assert.Equal(["wx", "inFeed"], Utils.GetShareChannels());
    }

    [Theory]
    [InlineData("", "https://game.example/new")]
    [InlineData("market://game", "market://game")]
    public void A_client_that_is_too_old_is_sent_to_the_store_or_else_to_the_download_page(string store, string expected)
    {
        var opened = new List<string>();
        Application.LinkSchemes.Add("market");
        Application.AddressOpener = address =>
        {
            opened.Add(address);
            return true;
        };
        // With an empty marketUrl the address in url is opened instead.
        _device.Served[VersionDocument] = $$"""
            {"status":200,"clientVersionInfos":[{
              "internalCode":"new","allowMinVersion":"V02","curMaxVersion":"new","url":"https://game.example/new","marketUrl":"{{store}}"
            }]}
            """;
        Assert.Equal("UI_CLIENT_NEW_BIN_TIP", _device.Update());
        _device.StaysQuiet();
        // Answers the notice as the player would; this opens the address and quits the
        // application.
        _device.Notice.cbParam1!();
        // The version document is the one request made: a client that is too old doesn't get as
        // far as the server document.
        Assert.Equal([VersionDocument, expected], [.. _device.Asked, .. opened]);
        Assert.True(Application.IsQuitting);
    }

    // The locations are separated by ";", and each may have a backup after "|". Then come the indexes that the service has, the result of
    // the update, and the requests in alphabetical order.
    [Theory]
    [InlineData("@a|@b;;@a|@b;@c", "a c", Finished, "a c")]
    [InlineData("@a|@b", "b", Finished, "a b")]
    [InlineData("@a|@b", "", "Index File Failed", "a a a b")]
    [InlineData("@a;@c", "c", "Index File Failed", "a a a c")]
    [InlineData("", "", Finished, "")]
    public void Each_index_location_is_asked_three_times_and_its_backup_once(string locations, string present, string outcome, string asked)
    {
        _device.Embedded["resourceInfo"] = $$"""{"resources":[{"version":7,"url":"@old"},{"version":9,"url":"{{locations}}"}]}""";
        // The null entry and the package without a file list must not make an index count as bad.
        const string Index = """{"NimboIndexCollection":[null,{"filePackageAlias":"without a list"}]}""";
        foreach (string name in present.Split(' ')) _device.Served[name] = Index;
        Assert.Equal(outcome, _device.Update());
        _device.StaysQuiet();
        Assert.Equal(asked, string.Join(' ', _device.Asked[2..].Order()));
    }

    [Fact]
    public void Two_locations_that_fail_are_one_error()
    {
        _device.Embedded["resourceInfo"] = """{"resources":[{"url":"@a;@c"}]}""";
        Assert.Equal("Index File Failed", _device.Update());
        // Both locations have failed by the end, and the second failure must not bring up another
        // notice.
        _device.StaysQuiet();
    }
}
