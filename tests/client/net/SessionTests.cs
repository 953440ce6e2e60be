/*
 * Checks the network sessions over real loopback sockets: connecting, sending, receiving, failing,
 * reconnecting and cleaning up. Talk wraps a LuaThriftSession and notes what its listeners hear,
 * in Heard for events and Messages for answers, while the static Talk.Raised holds the exception
 * that a frame threw. Sessions report during frames, so tests drive them with Talk.Until,
 * Talk.Frame or real game steps. The constructor counts the open sockets and Dispose checks that
 * no more are left, which makes each test a check for leaks too. Time and name lookup can be
 * replaced through Session.Clock and Session.Resolve.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Net;
using System.Net.Sockets;
using System.Threading;
using Engine;
using Services;
using Veltra.Framework;
using Veltra.Framework.Cipher;
using Veltra.Framework.Network;
using Veltra.Framework.Network.LuaThrift;
using Xunit;

namespace Tests;

public sealed class SessionTests : IDisposable
{
    readonly TestGame _game = new();
    readonly int _socketsBefore;
    readonly GameServer _server;

    public SessionTests()
    {
        // The first connection makes the runtime open sockets of its own, which stay.
        using (var listener = new TcpListener(IPAddress.Loopback, 0))
        {
            listener.Start();
            using var client = new TcpClient();
            client.ConnectAsync((IPEndPoint)listener.LocalEndpoint).Wait();
        }
        // Counted after the warm-up has closed its sockets and before the server opens its own.
        _socketsBefore = Talk.OpenSockets;
        _server = GameServer.Start(0, 0);
        // The field is static, so an exception from an earlier test could still be in it.
        Talk.Raised = null;
    }

    public void Dispose()
    {
        // Sessions go first and the server second, as the count below can't fall back while either
        // holds sockets. Closing takes a moment, so the count is polled.
        NetworkManager.CleanSessions();
        _server.Dispose();
        Assert.True(Talk.Until(() => Talk.OpenSockets <= _socketsBefore), $"{Talk.OpenSockets} sockets are open, {_socketsBefore} were");
        _game.Dispose();
    }

    /// <summary>
    /// The first three faults end the connection and look the same to the client. The others leave
    /// it open but send what can't be read, and each of those must end in an exception of its own
    /// type.
    /// </summary>
    public static TheoryData<Fault, Type> Faults => new()
    {
        { Fault.CloseInOrder, typeof(SocketErrorException) },
        { Fault.CloseInsideFrame, typeof(SocketErrorException) },
        { Fault.Reset, typeof(SocketErrorException) },
        { Fault.NegativeLength, typeof(InvalidDataException) },
        { Fault.HugeLength, typeof(InvalidDataException) },
        { Fault.BrokenDeflate, typeof(InvalidDataException) },
        { Fault.UnknownCipher, typeof(UnknownCipherException) },
    };

    [Theory]
    [MemberData(nameof(Faults))]
    public void A_server_that_fails_is_reported_twice_and_raised_once(Fault fault, Type raised)
    {
        // Two frames are still answered, the key request and the first ping. The second ping sets
        // the fault off.
        _server.Options = new() { Fault = fault, FaultAfter = 2 };
        var talk = new Talk();
        Assert.True(talk.Connect(_server.LoginEndPoint) && talk.AgreeKey("Ann"));
        Ping(talk, 2);
        Assert.True(Talk.Until(() => Talk.Raised != null));
        Assert.IsType(raised, Talk.Raised);
        // Even an orderly close by the server is shown as ConnectionReset.
        if (Talk.Raised is SocketErrorException error) Assert.Equal(SocketError.ConnectionReset, error._SocketError);
        Assert.Equal(["connected", "Disconnecting", "Disconnecting"], talk.Heard);
        Assert.Single(_game.Log, line => line.Kind == LogKind.Error && line.Text.StartsWith("talk, ", StringComparison.Ordinal));
        // Clearing the field and running another frame shows that the error isn't raised again.
        Talk.Raised = null;
        Talk.Frame();
        Assert.Null(Talk.Raised);
    }

    /// <summary>
    /// "here" resolves to loopback, where nobody listens on port 1, while "nowhere" isn't found.
    /// 65,536 is one above the highest port, and this too is reported to listeners as
    /// HostUnreachable, though the exception differs.
    /// </summary>
    public static TheoryData<string, int, string, Type> DeadPlaces => new()
    {
        { "here", 1, "ConnectionRefused", typeof(SocketErrorException) },
        { "nowhere", 1, "HostUnreachable", typeof(SocketException) },
        { "", 1, "HostUnreachable", typeof(SocketException) },
        { "here", 65_536, "HostUnreachable", typeof(ArgumentOutOfRangeException) },
    };

    [Theory]
    [MemberData(nameof(DeadPlaces))]
    public void A_failed_connect_is_reported_once_by_its_own_name(string host, int port, string name, Type raised)
    {
        Session.Resolve = asked => asked == "here" ? [IPAddress.Loopback] : throw new SocketException((int)SocketError.HostNotFound);
        var talk = new Talk();
        talk.Session.Connect(host, port, null);
        Assert.True(Talk.Until(() => Talk.Raised != null));
        Assert.IsType(raised, Talk.Raised);
        Assert.Equal([name], talk.Heard);
        // A failed session still counts as used, and it takes a Disconnect before it may connect
        // again.
        Assert.Throws<AlreadyConnectException>(() => talk.Session.Connect("here", 1, null));
        // Null is refused at the call itself, unlike the empty address, whose failure comes with a
        // later frame.
        Assert.Equal("address", Assert.Throws<ArgumentNullException>(() => new LuaThriftSession().Connect(null!, 1, null)).ParamName);
    }

    [Fact]
    public void An_address_has_five_seconds_to_answer()
    {
        using var deaf = GameServer.StartDeaf();
        var clock = new HandClock();
        Session.Clock = clock;
        // Two addresses are given to show that a timeout ends the attempt: the log must have no
        // line about a next one.
        Session.Resolve = _ => [IPAddress.Loopback, IPAddress.Loopback];
        var talk = new Talk();
        talk.Session.Connect("deaf", deaf.LoginEndPoint.Port, null);
        // The clock may move only when the timer exists. Otherwise the 4,999 ms would pass before
        // it starts and not count for it.
        Assert.True(Talk.Until(() => clock.Timers == 1));
        clock.Move(TimeSpan.FromMilliseconds(4_999));
        // A timer that is due rings inside the move.
        Assert.Equal(0, clock.EndedTimers);
        Talk.Frame();
        Assert.Empty(talk.Heard);
        // This completes the 5,000 ms.
        clock.Move(TimeSpan.FromMilliseconds(1));
        Assert.True(Talk.Until(() => Talk.Raised != null));
        Assert.Equal(("TimedOut", "TimedOut"), (Talk.Raised!.Message, Assert.Single(talk.Heard)));
        Assert.DoesNotContain(_game.Log, line => line.Text.StartsWith("Next", StringComparison.Ordinal));
        // The attempt must give its timer back when it is over.
        Assert.Equal(0, clock.Timers);
    }

    [Theory]
    [InlineData("127.0.0.2")]
    [InlineData("::1")]
    public void When_an_address_refuses_the_next_is_tried(string first)
    {
        // The server can't be reached at the first address, so the attempt has to go on to the
        // second.
        Session.Resolve = _ => [IPAddress.Parse(first), IPAddress.Loopback];
        Assert.True(new Talk().Connect(_server.LoginEndPoint));
        // Lines that start with "connecting" are left out, so what remains is the refusal and the
        // step to the next address.
        Assert.Equal(["talk, connect exception ConnectionRefused", "Next - _ConnectImpl try "],
            _game.Log.Select(line => line.Text).Where(text => !text.StartsWith("connecting", StringComparison.OrdinalIgnoreCase)));
    }

    [Fact]
    public void It_connects_to_the_newer_kind_of_address()
    {
        using var listener = new TcpListener(IPAddress.IPv6Loopback, 0);
        listener.Start();
        Assert.True(new Talk().Connect((IPEndPoint)listener.LocalEndpoint));
    }

    [Fact]
    public void What_was_sent_before_it_is_up_goes_first_and_the_callback_comes_last()
    {
        var talk = new Talk();
        // The exception must be logged and must not keep the later listeners or the callback from
        // running.
        talk.Session.OnConnected += () => throw new InvalidOperationException("a faulty listener");
        talk.Session.OnConnected += () => Ping(talk, 1);
        // Sent before Connect, so the session has to hold it back until the connection is up.
        talk.Session.LuaThriftSender.Send(100901, 200, "early"u8);
        talk.Session.Connect("127.0.0.1", _server.LoginEndPoint.Port, () => talk.Heard.Add("callback"));
        Assert.True(Talk.Until(() => talk.Messages.Count == 2));
        // The server answers in the order of arrival, so the answers show that the early message
        // left before the listener's ping.
        Assert.Equal([(200901, 200), (200010, 1)], talk.Messages.Select(message => (message.Id, message.Serial)));
        Assert.Equal(["connected", "callback"], talk.Heard);
        Assert.Single(_game.Log, line => line.Text.Contains("a faulty listener"));
    }

    [Fact]
    public void Nobody_hears_of_a_connection_that_a_listener_has_ended()
    {
        var talk = new Talk();
        // Talk's own listener was added before and notes "connected". The listeners after this one
        // and the callback must not run.
        talk.Session.OnConnected += talk.Session.Disconnect;
        talk.Session.OnConnected += () => talk.Heard.Add("too late");
        talk.Session.Connect("127.0.0.1", _server.LoginEndPoint.Port, () => talk.Heard.Add("too late"));
        Assert.True(Talk.Until(() => talk.Heard.Count > 0));
        Assert.Equal(["connected", "Disconnecting"], talk.Heard);
    }

    [Fact]
    public void All_of_many_frames_come_though_nothing_follows_them()
    {
        var talk = new Talk();
        Assert.True(talk.Connect(_server.LoginEndPoint));
        // The body is a Thrift record with the i32 200 in field 1, and the server answers it with
        // that many frames. No later traffic would push out a frame that got stuck.
        talk.Session.LuaThriftSender.Send(100902, 0, [8, 0, 1, 0, 0, 0, 200, 0]);
        Assert.True(Talk.Until(() => talk.Messages.Count == 200));
        // Each answer has its number in the i32 of field 1. After one type byte and two for the
        // id, the value takes the bytes 3 to 6, and the lowest one is enough below 256.
        Assert.Equal(Enumerable.Range(0, 200), talk.Messages.Select(message => (int)message.Body[6]));
        Assert.All(talk.Messages, message => Assert.Equal(-1, message.Serial));
    }

    [Fact]
    public void The_last_words_of_a_server_arrive()
    {
        _server.Received += (link, frame) =>
        {
            // Both frames are sent right before the close, so the client may find them and the end
            // of the connection together.
            link.Send(new Frame(1, 0, [1]), new Frame(2, 0, [2]));
            link.Close();
        };
        var talk = new Talk();
        Assert.True(talk.Connect(_server.LoginEndPoint));
        Ping(talk, 1);
        Assert.True(Talk.Until(() => Talk.Raised != null));
        // The exception was awaited, so the messages must have been handed out before it was
        // raised.
        Assert.Equal([1, 2], talk.Messages.Select(message => message.Id));
    }

    [Fact]
    public void They_arrive_though_sending_fails_before_they_are_read()
    {
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        var receiver = new HeldReceiver();
        var talk = new Talk();
        // The receiver has to be registered before Connect, so that it gets the first bytes.
        talk.Session.RegisterReceiver(receiver);
        receiver.Listen((id, _, _) => talk.Heard.Add($"{id}"));
        Assert.True(talk.Connect((IPEndPoint)listener.LocalEndpoint));
        // The socket is closed right after sending, while the client's receiver is still held
        // back.
        using (var server = listener.AcceptSocket()) server.Send(Convert.FromHexString(Vectors.All.received[0].frame));
        // The first message is answered by a reset of the connection, and the next ones fail.
        for (int i = 0; i < 20; i++, Thread.Sleep(1))
        {
            Ping(talk, 1);
            Talk.Frame();
        }
        // Sending has failed by now, but the error has to wait, since there may be unread bytes
        // that the server sent before.
        Assert.Null(Talk.Raised);
        receiver.Free.Set();
        Assert.True(Talk.Until(() => Talk.Raised != null));
        // The message comes after "connected" and before the two reports of the end, so nothing
        // received was lost to the failed sending.
        Assert.Equal(["connected", "200001", "Disconnecting", "Disconnecting"], talk.Heard);
        Assert.Equal("ConnectionReset", Talk.Raised!.Message);
    }

    [Fact]
    public void A_server_that_reads_slowly_gets_everything()
    {
        _server.Options = new() { ReadsSlowly = true };
        var random = new Random(3);
        var bodies = new List<byte[]>();
        var talk = new Talk();
        Assert.True(talk.Connect(_server.LoginEndPoint));
        // Sends 1 MiB at a time until the sender can't pass it on and keeps a backlog. Fifty is
        // the upper limit, should that not happen.
        do
        {
            bodies.Add(new byte[1 << 20]);
            random.NextBytes(bodies[^1]);
            talk.Session.LuaThriftSender.Send(100901, 0, bodies[^1]);
        }
        while (talk.Session.LuaThriftSender.IsEmpty && bodies.Count < 50);
        // Without a backlog the test would prove nothing about slow servers.
        Assert.False(talk.Session.LuaThriftSender.IsEmpty);
        Assert.True(Talk.Until(() => talk.Messages.Count == bodies.Count));
        Assert.Equal(bodies, talk.Messages.Select(message => message.Body));
    }

    [Fact]
    public void What_a_busy_client_cannot_take_waits_at_the_server()
    {
        const int count = 50;
        _server.Received += (link, frame) =>
        {
            // Fifty frames of 1 MiB, more than the client should hold while nobody takes its
            // messages.
            for (int number = 0; number < count; number++) link.Send(new Frame(number, 0, new byte[1 << 20]));
            link.Close();
        };
        int received = 0;
        var receiver = new CountingReceiver(() => received++);
        var talk = new Talk();
        talk.Session.RegisterReceiver(receiver);
        receiver.Listen((id, _, _) => talk.Heard.Add($"{id}"));
        Assert.True(talk.Connect(_server.LoginEndPoint));
        Ping(talk, 1);
        // No frame runs during this half second, so nothing is handed out and receiving must come
        // to a halt. More than 20 decodings would mean that the client piles up whatever it gets.
        Assert.False(SpinWait.SpinUntil(() => received > 20, 500), "It was all received though nobody took it");
        // Now frames run and make room again, and the rest must follow in order before the end is
        // reported.
        Assert.True(Talk.Until(() => Talk.Raised != null));
        Assert.Equal(["connected", .. Enumerable.Range(0, count).Select(number => $"{number}"), "Disconnecting", "Disconnecting"],
            talk.Heard);
    }

    [Fact]
    public void What_an_old_connection_has_left_does_not_come_with_a_new_one()
    {
        var talk = new Talk();
        Assert.True(talk.Connect(_server.LoginEndPoint));
        talk.Session.LuaThriftReceiver.Listen((_, _, _) =>
        {
            // The first of nine answers ends the connection and opens another. The other eight
            // belong to the old one and must be dropped.
            talk.Session.Disconnect();
            talk.Session.Connect("127.0.0.1", _server.LoginEndPoint.Port, null);
        });
        talk.Session.LuaThriftSender.Send(100902, 0, [8, 0, 1, 0, 0, 0, 9, 0]);
        // The three are "connected", "Disconnecting" and "connected".
        Assert.True(Talk.Until(() => talk.Heard.Count == 3));
        Assert.Single(talk.Messages);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_same_session_connects_again_with_a_new_key(bool afterError)
    {
        var talk = new Talk();
        for (int round = 1; round <= 3; round++)
        {
            Assert.True(talk.Connect(_server.LoginEndPoint));
            // The old key must be gone before the new exchange, or the first frame would be
            // enciphered with it.
            Assert.Equal(-1, talk.Session.GetOther_pub_k());
            Assert.True(talk.AgreeKey("Ann"));
            Ping(talk, 1);
            // Each round adds two messages, the answers to the key request and to the ping.
            Assert.True(Talk.Until(() => talk.Messages.Count == 2 * round));
            // The rest of an old frame must not get into the next connection's.
            _server.Options = new() { Fault = Fault.CloseInsideFrame, FaultAfter = 2 };
            // The options set above apply from the next connection on, so the first round can't
            // fail. Later the third frame, this ping, meets the fault.
            if (afterError && round > 1)
            {
                Ping(talk, 1);
                Assert.True(Talk.Until(() => Talk.Raised != null));
                Talk.Raised = null;
            }
            // Needed after an error as well, because Connect refuses a session that hasn't been
            // disconnected.
            talk.Session.Disconnect();
        }
    }

    [Fact]
    public void Whoever_gives_up_while_the_host_is_looked_for_hears_nothing_more()
    {
        var clock = new HandClock();
        Session.Clock = clock;
        using var found = new ManualResetEventSlim();
        // The lookup blocks until the test lets it go, so both sessions are given up while they
        // are certain to be in it.
        Session.Resolve = _ =>
        {
            found.Wait();
            return [IPAddress.Loopback];
        };
        Talk left = new(), cleaned = new();
        left.Session.Connect("late", _server.LoginEndPoint.Port, null);
        // Disconnect tells the session's own listeners, while CleanSessions below tells nobody.
        left.Session.Disconnect();
        cleaned.Session.Connect("late", _server.LoginEndPoint.Port, null);
        NetworkManager.CleanSessions();
        found.Set();
        // An attempt drops its timer when it is over. Had it connected, the server would accept it before this one.
        Assert.True(Talk.Until(() => clock.EndedTimers == 2));
        // The server accepts in order, so once this talk has its key, an earlier stray connection
        // would show in OpenConnections.
        var later = new Talk();
        Assert.True(later.Connect(_server.LoginEndPoint) && later.AgreeKey("Ann"));
        Assert.Equal(["Disconnecting"], left.Heard);
        Assert.Empty(cleaned.Heard);
        Assert.Equal(1, _server.OpenConnections);
        Assert.DoesNotContain(_game.Log, line => line.Kind != LogKind.Log);
    }

    [Fact]
    public void Cleaning_up_stops_a_hand_out_and_is_heard_by_nobody()
    {
        // Keeps the first session in the middle of connecting, so that the clean-up meets both
        // states.
        using var deaf = GameServer.StartDeaf();
        Talk connecting = new(), connected = new();
        connecting.Session.Connect("127.0.0.1", deaf.LoginEndPoint.Port, null);
        Assert.True(connected.Connect(_server.LoginEndPoint));
        // Runs within the hand-out of the first of nine messages. The next listener and the
        // remaining messages must not get their turn.
        connected.Session.LuaThriftReceiver.Listen((_, _, _) => NetworkManager.CleanSessions());
        connected.Session.LuaThriftReceiver.Listen((_, _, _) => connected.Heard.Add("a message"));
        connected.Session.LuaThriftSender.Send(100902, 0, [8, 0, 1, 0, 0, 0, 9, 0]);
        Assert.True(Talk.Until(() => connected.Messages.Count > 0 && _server.OpenConnections == 0));
        Assert.Single(connected.Messages);
        Assert.Equal(["connected"], connected.Heard);
        Assert.Empty(connecting.Heard);
        Assert.Null(Talk.Raised);
        // Unread messages don't arrive in the next connection either.
        connected.Session.Disconnect();
        Assert.True(connected.Connect(_server.LoginEndPoint));
        Assert.Single(connected.Messages);
    }

    [Fact]
    public void When_the_game_ends_sockets_close_and_nobody_hears_of_it()
    {
        Talk[] talks = [new(), new()];
        Assert.All(talks, talk => Assert.True(talk.Connect(_server.LoginEndPoint)));
        Application.Quit();
        // Quit takes effect with this step.
        _game.Step();
        Assert.True(Talk.Until(() => _server.OpenConnections == 0));
        Assert.All(talks, talk => Assert.Equal(["connected"], talk.Heard));
        Assert.Null(Talk.Raised);
        // A session made after the end must not bring the VeltraCore object back.
        _ = new LuaThriftSession();
        Assert.False(SceneObject.Find("VeltraCore"));
    }

    [Fact]
    public void The_frames_of_the_game_update_sessions_also_under_a_new_host()
    {
        var talk = new Talk();
        talk.Session.Connect("127.0.0.1", _server.LoginEndPoint.Port, null);
        // Game steps are used here and not Talk's frames, to show that the game itself updates the
        // sessions.
        PlayUntil(talk.Session.IsConnected);
        // The object that passes frames on is destroyed, and reading Instance makes a new one. The
        // existing session must be updated by that too.
        SceneObject.DestroyNow(VeltraCore.Instance.Object);
        _ = VeltraCore.Instance;
        Ping(talk, 1);
        PlayUntil(() => talk.Messages.Count == 1);
    }

    [Fact]
    public void An_error_costs_the_later_frame_actions_one_frame()
    {
        Talk failing = new(), later = new();
        int frames = 0, actions = 0;
        VeltraCore.Instance.RegisterUpdate(() => actions++);
        // The empty address fails and raises its error during an update, which ends that frame's
        // round of actions.
        failing.Session.Connect("", 1, null);
        later.Session.Connect("127.0.0.1", _server.LoginEndPoint.Port, null);
        // The increment stands inside the condition because it runs once after each step, so
        // frames equals the steps made.
        PlayUntil(() => ++frames > 0 && failing.Heard.Count > 0 && later.Session.IsConnected());
        // The action missed just the frame with the error and ran in the others.
        Assert.Equal(frames - 1, actions);
        Assert.Single(_game.Log, line => line.Kind == LogKind.Exception);
    }

    /// <summary>
    /// Steps the game before each check, so at least one frame runs even if the condition already
    /// holds.
    /// </summary>
    void PlayUntil(Func<bool> isSo) => Assert.True(SpinWait.SpinUntil(() =>
    {
        _game.Step();
        return isSo();
    }, TimeSpan.FromSeconds(20)));

    static void Ping(Talk talk, int times)
    {
        // Serials start at 1, and the body 0 is a Thrift record without fields.
        for (int i = 0; i < times; i++) talk.Session.LuaThriftSender.Send(100010, i + 1, [0]);
    }

    sealed class CountingReceiver(Action received) : LuaThriftReceiver
    {
        protected override void DecodeProtocol()
        {
            base.DecodeProtocol();
            // Counts after the base has decoded, on whichever thread does the receiving.
            received();
        }
    }

    /// <summary>Reads nothing until it is set free, or until a long timeout, as the session may be waiting for it.</summary>
    sealed class HeldReceiver : LuaThriftReceiver
    {
        public ManualResetEventSlim Free { get; } = new();

        public override bool ReceiveBytes(byte[] bytes, int count)
        {
            // The event stays set once Free.Set was called, so later reads pass without waiting.
            Free.Wait(20_000);
            return base.ReceiveBytes(bytes, count);
        }
    }
}
