/*
 * Sends text requests through CreateHttpRequest to a local server on both transports and checks
 * how they finish, fall back to a backup address, time out, abort and share the queue. The
 * constructor ties the queue's Tick to the framework's update, so PlayUntil and Step move the
 * queue on by playing frames. Ask attaches a finish and an error callback that both write to
 * _heard through Hear, and the tests compare those lines with the addresses the server was asked
 * for.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Nimbo;
using Veltra.Framework;
using Xunit;
using static Nimbo.NimboHttpRequester;
using static Tests.PathServer;

namespace Tests;

public sealed class TextRequestTests : IDisposable
{
    readonly TestGame _game = new();
    readonly PathServer _server = new();
    readonly NimboHttpHandler _queue = new();
    readonly List<string> _heard = [];

    /// <summary>
    /// Field initializers run first and in order, so the game and the queue exist by the time the
    /// tick is registered.
    /// </summary>
    public TextRequestTests() => VeltraCore.Instance.RegisterUpdate(() => _queue.Tick(Time.Delta));

    public void Dispose()
    {
        _game.Dispose();
        _server.Dispose();
    }

    [Theory]
    [InlineData(0, "text/Grüße", null, "finish 'Grüße' 0 '' 1", 1)]
    [InlineData(1, "text/Grüße", "text/spare", "finish 'Grüße' 0 '' 0", 1)]
    [InlineData(0, "text/", null, "finish '' 0 '' 1", 1)]
    [InlineData(1, "moved/text/there", null, "finish 'there' 0 '' 0", 2)]
    [InlineData(0, "gone", "text/spare", "finish 'spare' 0 '' 1", 2)]
    [InlineData(1, "gone", "text/spare", "finish 'spare' 0 '' 0", 2)]
    [InlineData(0, "cut", "text/spare", "finish 'spare' 0 '' 1", 2)]
    [InlineData(0, "gone", "gone", "error '' -1 'HTTP 404 Not Found' 0", 1)]
    [InlineData(0, "cut", "gone", "error '' -1 'HTTP 404 Not Found' 0", 2)]
    [InlineData(1, "gone", "lost", "error '' 0 '' 0", 2)]
    [InlineData(1, "cut", null, "error '' 0 'The response ended prematurely", 1)]
    [InlineData(1, "endless", null, "error '' 0 'Refused by BufferHandler after 671", 1)]
    public void One_callback_tells_how_it_ended_and_the_queue_waits_for_it(
        int type, string path, string? backup, string heard, int requests)
    {
        var request = Ask(type, path, backup);
        PlayUntil(() => !_queue.IsBusy);

        // Assert.Single proves that one callback came and no second one. The comparison is by
        // prefix, so a row may stop before its message does.
        Assert.StartsWith(heard, Assert.Single(_heard));
        Assert.Equal(requests, _server.Asked.Length);
        // A second request means the backup only if there is one: "moved/text/there" also makes
        // two requests, but through a redirect, and keeps its first address.
        Assert.Equal(_server[backup is not null && requests > 1 ? backup : path], request.GetCurReqUrl());
        Assert.True(request.isDone());
    }

    [Fact]
    public void Twenty_run_at_once_and_the_others_follow_in_their_order()
    {
        for (var i = 0; i < 25; i++) Ask(EngineRequestImpl, $"held/{i}");
        PlayUntil(() => _server.Asked.Length >= 20);
        // PlayUntil waits for at least 20 requests, so this exact count is what shows that none of
        // the other five has started.
        Assert.Equal(20, _game.Log.Count(line => line.Text.StartsWith("StartRequest:")));

        // Two places are freed out of order, 7 before 3. Requests 20 and 21 must still start in
        // the order they were added, which makes the log run from 0 to 21.
        _server.Release("7");
        _server.Release("3");
        PlayUntil(() => _server.Asked.Length >= 22);

        Assert.Equal(Enumerable.Range(0, 22).Select(i => "StartRequest:" + _server[$"held/{i}"]), _game.Log.Select(line => line.Text));
    }

    [Theory]
    [InlineData(0, "error '' -1 'No whole answer within 5 s' 0")]
    [InlineData(1, "error '' 0 'Timeout' 0")]
    public void Each_address_has_its_own_time_and_a_late_answer_changes_nothing(int type, string heard)
    {
        Http.TrustsFrames = true;
        var request = Ask(type, "held/first", "held/second");
        request.TimeOut = 5;
        PlayUntil(() => _server.Asked.Length == 1);
        _game.Step(6, 1);
        // The first address answers after its time has run out, and this must add nothing to
        // _heard.
        _server.Release("first");
        PlayUntil(() => _server.Asked.Length == 2);
        // The six steps spent on the first address don't count here: with a TimeOut of 5 the
        // request is still open after five steps of 1 on the second address, and the sixth ends
        // it.
        _game.Step(5, 1);
        Assert.False(request.isDone());

        _game.Step(1, 1);

        Assert.Equal([heard], _heard);
        Assert.Equal(type == MonoRequestImpl ? 6 : 0, request.GetUseTime());
    }

    [Theory]
    [InlineData(0, true, "text/spare", "", "held/x")]
    [InlineData(0, false, "text/spare", "", "")]
    [InlineData(1, true, null, "error '' 0 '' 0", "held/x")]
    [InlineData(1, false, null, "error '' 0 '' 0", "")]
    [InlineData(1, true, "text/spare", "finish 'spare' 0 '' 0", "held/x text/spare")]
    public void An_abort_is_silent_on_one_transport_and_a_failure_on_the_other(
        int type, bool isRunning, string? backup, string heard, string asked)
    {
        var request = Ask(type, "held/x", backup);
        // When isRunning is false no frame has been played, so the abort meets a request that is
        // still waiting and the server must not be asked at all.
        if (isRunning) PlayUntil(() => _server.Asked.Length == 1);

        request.Abort();
        PlayUntil(() => !_queue.IsBusy);

        // With type 1 an abort while running counts as a failed address, so a backup is still
        // asked: "held/x text/spare" and a finish. Type 0 calls nothing back and leaves the backup
        // alone.
        Assert.Equal((heard, asked), (string.Concat(_heard), string.Join(' ', _server.Asked)));
    }

    [Fact]
    public void A_stopped_queue_drops_even_an_answer_that_has_arrived()
    {
        // With a single place the second request has to wait, so "text/waiting" must never reach
        // the server.
        _queue.MaxConcurrent = 1;
        var arrived = Ask(EngineRequestImpl, "text/old");
        Ask(EngineRequestImpl, "text/waiting");
        // Percent reaches 1 once the answer is there. Stopping the queue at that point must still
        // keep the callback from being heard.
        VeltraCore.Instance.RegisterUpdate(() => { if (arrived.Percent == 1) _queue.StopService(); });

        PlayUntil(arrived.isDone);

        Assert.Empty(_heard);
        Assert.Equal(["text/old"], _server.Asked);
        Assert.False(_queue.IsBusy);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void It_is_done_after_its_callback_even_if_that_throws(int type)
    {
        // The exception carries the value of isDone from inside the callback, and the log must
        // show it as False.
        CreateHttpRequest(_server["text/"], request => throw new InvalidOperationException($"done: {request.isDone()}"), type, _queue);
        // This request fails without an error callback. That must not log a second exception, nor
        // keep the queue busy.
        CreateHttpRequest(_server["gone"], null, type, _queue);

        PlayUntil(() => !_queue.IsBusy);

        Assert.Contains("done: False", Assert.Single(_game.Log, line => line.Kind == LogKind.Exception).Text);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void Queries_stay_out_of_the_log(int type)
    {
        Ask(type, "gone?token=secret", "lost?token=secret");
        PlayUntil(() => !_queue.IsBusy);

        // The bare address has to be in the log; otherwise the next check would also pass on an
        // empty log.
        Assert.Contains(_game.Log, line => line.Text.Contains(_server["lost"]));
        Assert.DoesNotContain(_game.Log, line => line.Text.Contains("secret"));
    }

    [Fact]
    public void A_secure_request_refuses_plain_addresses_also_as_backup_and_names_the_setting()
    {
        var request = CreateHttpRequest("http://one.invalid/", null, EngineRequestImpl, _queue, "http://two.invalid/");
        // Set before a frame is played, so it holds from the first address on. There are no
        // callbacks, so the reason is read from ErrorString.
        request.SecureOnly = true;

        PlayUntil(request.isDone);

        Assert.Contains("AllowPlainHttp", request.ErrorString);
    }

    /// <summary>
    /// A missing backup is passed on as null, since the server's indexer would turn it into an
    /// address.
    /// </summary>
    NimboHttpRequester Ask(int type, string path, string? backup = null) =>
        CreateHttpRequest(
            _server[path], request => Hear("finish", request), request => Hear("error", request),
            type, _queue, backup is null ? null : _server[backup]);

    /// <summary>Records a callback with the request's text, error code, error and progress, like "finish 'text' 0 '' 1".</summary>
    void Hear(string callback, NimboHttpRequester r) =>
        _heard.Add($"{callback} '{r.responseText}' {r.ErrorCode} '{r.ErrorString}' {r.Percent}");
}
