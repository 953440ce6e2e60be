/*
 * Checks text requests made from Lua through KZHttpHelper and NimboHttpRequester against a local
 * PathServer. The constructor starts a script with two callbacks that write into the global heard;
 * a test evaluates a call, plays frames until the request is done and reads heard back. The
 * default proxy belongs to the whole process, so it is remembered at the start and restored in
 * Dispose.
 */
using System;
using System.Net;
using System.Net.Http;
using Engine;
using KZ;
using Nimbo;
using Xunit;
using static Tests.PathServer;

namespace Tests;

/// <summary>Text requests as scripts make them.</summary>
public sealed class ScriptRequestTests : IDisposable
{
    readonly PathServer _server = new();
    readonly IWebProxy _proxy = HttpClient.DefaultProxy;
    readonly ScriptGame _game;

    /// <summary>
    /// The server must exist by now, since its address is written into the script.
    /// </summary>
    public ScriptRequestTests() => _game = new ScriptGame().Start($$"""
        Requester, server, heard = Nimbo.NimboHttpRequester, "{{_server[""]}}", ""
        function finish(request) heard = heard .. "finish " .. request.responseText end
        function fail(request) heard = heard .. "error " .. tostring(request.IsError) end
        """);

    public void Dispose()
    {
        HttpClient.DefaultProxy = _proxy;
        _game.Dispose();
        _server.Dispose();
    }

    [Theory]
    [InlineData("KZ.KZHttpHelper.CreateHttpRequest(server .. 'text/a', finish)", "finish a")]
    [InlineData("KZ.KZHttpHelper.CreateHttpRequest(server .. 'gone', finish)", "")]
    [InlineData("KZ.KZHttpHelper.CreateHttpRequest(server .. 'gone', nil, Requester.OnHttpRequeterError(fail))", "error false")]
    [InlineData("KZ.KZHttpHelper.CreateHttpRequest(server .. 'gone', finish); r.errorCallback, r.nType = fail, 0", "error true")]
    [InlineData("""
        KZ.KZHttpHelper.CreateHttpRequest(server .. 'text/a', Requester.OnHttpRequeterFinish(function(self, r)
          heard = self.name .. r.responseText
        end, { name = 'own ' }))
        """, "own a")]
    [InlineData("Requester.CreateHttpRequest(server .. 'text/a', finish)", "finish a")]
    [InlineData("Requester.CreateHttpRequest(server .. 'gone', finish, fail)", "error true")]
    [InlineData("Requester.CreateHttpRequest(server .. 'gone', finish, fail, 1)", "error false")]
    [InlineData("Requester.CreateHttpRequest(server .. 'gone', finish, 1, nil, server .. 'text/b')", "finish b")]
    [InlineData("Requester(server .. 'text/a', nil); r.finishCallback = finish; r:Boot(); r:Boot()", "finish a")]
    public void All_forms_of_asking(string code, string heard)
    {
        // KZHttpHelper answers nil and logs an error as long as no such component exists.
        new SceneObject().Add<KZHttpHelper>();
        // Keeps the request in the global r, which the rest of a row may alter and the loop below
        // asks for its state. Booting twice must still be heard once, and a failure without an
        // error callback not at all.
        _game.Eval("r = " + code);

        PlayUntil(() =>
        {
            // Requests made through Requester move on with this service; zero seconds keep its
            // time-outs from ending.
            NimboBusMgr.getInstance.httpService.Tick(0);
            return _game.Eval("return r:isDone()") == "true";
        });

        Assert.Equal(heard, _game.Eval("return heard"));
        Assert.Empty(_game.Errors);
    }

    [Fact]
    public void Scripts_may_ask_other_machines_without_encryption()
    {
        // The test's own server plays the proxy, so a request to a foreign host arrives there and
        // never leaves the machine.
        HttpClient.DefaultProxy = new WebProxy(_server[""]);
        new SceneObject().Add<KZHttpHelper>();

        PlayUntil(KZHttpHelper.CreateHttpRequest("http://elsewhere.example/", null)!.isDone);

        // The server answers with an error, but only that it was asked counts here.
        Assert.Single(_server.Asked);
    }

    [Fact]
    public void Without_the_helper_nothing_is_asked()
    {
        Assert.Equal("nil", _game.Eval("return KZ.KZHttpHelper.CreateHttpRequest(server, finish)"));
        Assert.Equal(["KZHttpHelper is NULL"], _game.Errors);
    }

    [Fact]
    public void A_request_that_outlives_its_scripts_ends_without_a_trace()
    {
        new SceneObject().Add<KZHttpHelper>();
        _game.Eval("r = KZ.KZHttpHelper.CreateHttpRequest(server .. 'held/late', finish, fail)");
        // Fetched before the restart, because the new Lua state no longer knows r.
        var request = (NimboHttpRequester)ScriptGame.Host.luaState!["r"]!;
        // Restarting earlier could come before the request is on its way.
        PlayUntil(() => _server.Asked.Length == 1);

        ScriptGame.Host.ReStart();
        _server.Release("late");
        PlayUntil(request.isDone);

        // The answer still reaches the request object, but the old callbacks stay silent and heard
        // is empty in the new state.
        Assert.Equal(("late", ""), (request.responseText, _game.Eval("return heard")));
        Assert.Empty(_game.Errors);
    }
}
