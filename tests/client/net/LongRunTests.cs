/*
 * Sends 100,000 numbered bodies through a server that echoes them and breaks its connections at
 * random points, until each number has come back. The test loop draws the server's options, keeps
 * or replaces the Talk and lets Converse run one connection. The listener from NewTalk moves
 * _answered forward, and each new connection resumes at that number. Check watches the order on
 * the server's side and queues what is wrong for the test to look at in the end.
 */
using System;
using System.Buffers.Binary;
using System.Collections.Concurrent;
using System.Collections.Generic;
using System.Diagnostics;
using System.Linq;
using System.Threading;
using Engine;
using Services;
using Veltra.Framework.Network;
using Xunit;
using Xunit.Abstractions;

namespace Tests;

/// <summary>
/// Numbered bodies go to a server and come back over many connections, each of which breaks in some way. LONG_RUN_SEED in the environment
/// is the seed of the run.
/// </summary>
public sealed class LongRunTests(ITestOutputHelper output)
{
    /// <summary>
    /// FaultAfter is drawn from 0 to 3,999, which gives about 2,000 on average. MostUnanswered
    /// limits how far sending may run ahead of the answers.
    /// </summary>
    const int Total = 100_000, MostUnanswered = 256, FramesPerFault = 2_000;

    /// <summary>
    /// A server that falls silent raises no error, so this much time without progress ends the
    /// connection.
    /// </summary>
    static readonly TimeSpan s_patience = TimeSpan.FromMilliseconds(200);
    /// <summary>
    /// The lengths lie on both sides of 64, above which bodies are deflated. The shortest has room
    /// for the number alone.
    /// </summary>
    static readonly int[] s_lengths = [4, 5, 63, 64, 65, 66, 200, 900];
    static readonly Fault[] s_faults = [Fault.Reset, Fault.CloseInOrder, Fault.CloseInsideFrame, Fault.FallSilent];

    readonly ConcurrentDictionary<Link, int> _nextAtServer = [];
    readonly ConcurrentQueue<string> _faultsAtServer = [];
    int _answered;
    bool _hasKey;

    [Fact]
    public void Every_number_comes_back_once_and_in_order()
    {
        int seed = int.Parse(Environment.GetEnvironmentVariable("LONG_RUN_SEED") ?? "1");
        var random = new Random(seed);
        using var game = new TestGame();
        // One connection is made before sockets are counted, so those that its first use opens for
        // good belong to the starting count.
        using (var first = GameServer.Start(0, 0)) new Talk().Connect(first.LoginEndPoint);
        NetworkManager.CleanSessions();
        int sockets = Talk.OpenSockets, connections = 0, reported = 0;
        var watch = Stopwatch.StartNew();
        using (var server = GameServer.Start(0, 0))
        {
            server.Received += Check;
            Talk? talk = null;
            for (; _answered < Total; connections++)
            {
                server.Options = new()
                {
                    Seed = random.Next(),
                    Cipher = ReplyCipher.Mixed,
                    Deflating = (Deflating)random.Next(3),
                    CutsAndJoins = true,
                    Fault = s_faults[random.Next(s_faults.Length)],
                    FaultAfter = random.Next(2 * FramesPerFault),
                };
                // About half of the connections reuse the Talk, which tests connecting a used
                // session again as well as a fresh one.
                if (talk == null || random.Next(2) == 0) talk = NewTalk();
                if (!Converse(talk, server)) reported++;
            }
            NetworkManager.CleanSessions();
        }
        output.WriteLine($"Seed {seed}: {connections} connections in {watch.Elapsed.TotalSeconds:0.0} s");
        Assert.Empty(_faultsAtServer);
        // Sockets may take a moment to close, so the count is polled.
        Assert.True(Talk.Until(() => Talk.OpenSockets <= sockets), $"{Talk.OpenSockets} sockets are open, {sockets} were");
        var errors = game.Log
            .Where(line => line.Kind != LogKind.Log && !line.Text.EndsWith("to many levels", StringComparison.Ordinal))
            .ToList();
        // Each break that Converse saw must have logged exactly one error, and silence must have
        // logged none.
        Assert.Equal(reported, errors.Count);
        Assert.All(errors, line => Assert.StartsWith("talk, Veltra.Framework.Network.SocketErrorException", line.Text));
    }

    static byte[] BodyOf(int number)
    {
        // Every 997th body, beginning with number 0, is far longer than the rest.
        var body = new byte[number % 997 == 0 ? 70_000 : s_lengths[number % s_lengths.Length]];
        BinaryPrimitives.WriteInt32BigEndian(body, number);
        // The filling depends on both number and position, so mixed-up or shifted bytes are
        // noticed.
        for (int i = 4; i < body.Length; i++) body[i] = (byte)(number + i * i / 7);
        return body;
    }

    static int NumberOf(ReadOnlySpan<byte> body) => BinaryPrimitives.ReadInt32BigEndian(body);

    Talk NewTalk()
    {
        var talk = new Talk();
        talk.Session.LuaThriftReceiver.Listen((id, _, body) =>
        {
            if (id == 200900)
            {
                talk.TakeKey(body.Span);
                _hasKey = true;
            }
            else if (NumberOf(body.Span) == _answered)
            {
                Assert.True(body.Span.SequenceEqual(BodyOf(_answered)), $"{_answered} came back with other bytes");
                _answered++;
            }
        });
        return talk;
    }

    /// <summary>
    /// Sends and receives. Returns false when the connection breaks, and true at the end or when no answer comes for too long.
    /// </summary>
    bool Converse(Talk talk, GameServer server)
    {
        Talk.Raised = null;
        _hasKey = false;
        talk.Session.Connect("127.0.0.1", server.LoginEndPoint.Port, () => talk.AskForKey("Ann"));
        // Numbers that were sent but not answered on the last connection are sent again.
        int sent = _answered, answered = _answered;
        for (var silence = Stopwatch.StartNew(); _answered < Total && silence.Elapsed < s_patience;)
        {
            // Nothing is sent before the key has arrived, and then at most 256 bodies are under
            // way.
            for (; _hasKey && sent < Total && sent - _answered < MostUnanswered; sent++)
                talk.Session.LuaThriftSender.Send(100901, 0, BodyOf(sent));
            Talk.Frame();
            if (Talk.Raised != null) return false;
            // Only an answered number restarts the patience, and the short sleep keeps the loop
            // from spinning.
            if (answered == _answered) Thread.Sleep(1);
            else silence.Restart();
            answered = _answered;
        }
        talk.Session.Disconnect();
        return true;
    }

    void Check(Link link, Frame frame)
    {
        if (frame.Id != 100901) return;
        // A connection may begin at any number, so its first one is taken as expected. If that is
        // 512, the next must be 513.
        int number = NumberOf(frame.Body), expected = _nextAtServer.GetValueOrDefault(link, number);
        _nextAtServer[link] = number + 1;
        if (number != expected || !frame.Body.AsSpan().SequenceEqual(BodyOf(number)))
            _faultsAtServer.Enqueue($"{frame.Body.Length} bytes with number {number} in place of {expected}");
    }
}
