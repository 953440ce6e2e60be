/*
 * Runs the sample's Lua scripts in a ScriptGame against a GameServer on the same machine. The
 * constructor loads GameLink and ThriftBinary, lists the server under the name "own" and defines
 * Lua globals that the tests' snippets share. Tests start something with Eval, let game frames
 * pass with Until or Pass, and then compare the link's state, the lines in the Lua table heard and
 * the frames the server received. Until leaves the game's clock alone, while Pass moves it to set
 * off waits and timeouts.
 */
using System;
using System.Collections.Concurrent;
using System.Diagnostics;
using System.IO;
using System.Linq;
using System.Threading;
using Engine;
using Engine.UI;
using KZ;
using Services;
using Xunit;

namespace Tests;

/// <summary>Sessions as scripts use them, and the sample's own scripts for that, against the stand-in server.</summary>
public sealed class ScriptSessionTests : IDisposable
{
    readonly GameServer _server = GameServer.Start(0, 0);
    readonly ScriptGame _game = new();
    /// <summary>
    /// Filled by the server's event while a test may be reading it, hence the concurrent queue.
    /// </summary>
    readonly ConcurrentQueue<(Link Link, Frame Frame)> _received = [];

    public ScriptSessionTests()
    {
        _server.Received += (link, frame) => _received.Enqueue((link, frame));
        // The files must be in place before Start, whose first chunk requires them.
        foreach (var file in (string[])["Net/GameLink.lua", "Veltra/Lua/Thrift/ThriftBinary.lua"])
            _game["Veltra/Lua/Framework/" + file] = File.ReadAllText(Path.Combine(SamplePackage.Source, "scripts", file));
        ServerListInstance._AddServer("own", "127.0.0.1", _server.LoginEndPoint.Port, _server.ChatEndPoint.Port, 0, 0, 1);
        // These names are globals because a local would end with its chunk, and later Evals need
        // them. The parentheses around gsub drop its second result, the number of replacements.
        _game.Start("""
            Thrift, GameLink, heard = require "Veltra.Lua.Thrift.ThriftBinary", require "Net.GameLink", {}
            function hex(bytes) return (bytes:gsub(".", function(byte) return ("%02x"):format(byte:byte()) end)) end
            function unhex(text) return (text:gsub("..", function(pair) return string.char(tonumber(pair, 16)) end)) end
            """);
    }

    public void Dispose()
    {
        _game.Dispose();
        _server.Dispose();
    }

    string State => _game.Eval("return GameLink.state");
    /// <summary>
    /// One test counts the semicolons to know how many lines have come, so the separator matters.
    /// </summary>
    string Heard => _game.Eval("return table.concat(heard, '; ')");

    /// <summary>
    /// Runs frames until the condition is true. The game's clock stands still, so that no script runs into a timeout on a busy machine.
    /// </summary>
    void Until(Func<bool> isSo)
    {
        // The limit of 20 seconds is real time, as the game's clock doesn't move here. On a
        // timeout the message shows the state, the lines heard and the scripts' errors.
        for (var watch = Stopwatch.StartNew(); !isSo(); Thread.Sleep(1))
        {
            Assert.True(watch.Elapsed < TimeSpan.FromSeconds(20), $"{State}: {Heard}\n{string.Join('\n', _game.Errors)}");
            _game.Game.Step(1, 0);
        }
    }

    /// <summary>
    /// Four frames make a second, and one more goes beyond it: Pass(1) runs 5 frames or 1.25 s. A
    /// wait of exactly that many seconds is thus over for certain.
    /// </summary>
    void Pass(int seconds) => _game.Game.Step(seconds * 4 + 1, 0.25f);

    /// <summary>How many of the scripts' values the host holds, after enough collections to free a session and its listeners.</summary>
    static int CountHeld()
    {
        var scripts = ScriptGame.Host.luaState!;
        // Lua and .NET objects can keep each other alive, so one collection on each side may free
        // just one link of a chain. Repeating the pair of them lets the next link go.
        for (int i = 0; i < 3; i++)
        {
            scripts.Eval("collectgarbage()");
            scripts.Collect();
            GC.Collect();
            GC.WaitForPendingFinalizers();
        }
        // Takes up what the finalizers of the last round have released.
        scripts.Collect();
        return scripts.ReferenceCount;
    }

    /// <summary>
    /// The name isn't ASCII, so a test that compares it at the server also checks the encoding of
    /// text.
    /// </summary>
    void Open()
    {
        _game.Eval("GameLink.open('玩家7')");
        Until(() => State == "connected, key agreed");
    }

    /// <summary>
    /// The script swaps keys by hand: it sends its public key with 100900, takes the server's from
    /// 200900 and then sends three echoes. The bodies hold zero bytes, a 255 and nothing at all, to
    /// show that Lua strings pass unchanged.
    /// </summary>
    [Fact]
    public void A_script_agrees_on_the_key_and_all_its_listeners_get_every_answer()
    {
        // The body of 200 has 250 bytes and lies above the deflating limit of 64, the other two
        // lie below it.
        _server.Options = new() { Cipher = ReplyCipher.Mixed, Deflating = Deflating.Above64Bytes, CutsAndJoins = true };
        _game.Eval($$"""
            local session = Veltra.Framework.Network.LuaThrift.LuaThriftSession()
            local sender, bodies = session.LuaThriftSender, { [-1] = "\0\255\0", [7] = "", [200] = ("long\0"):rep(50) }
            session:SetUserID("10086")
            session.LuaThriftReceiver:add_OnReceived(function(pack)
              if pack.msgSerialID == 200 then seen = ("%d %s"):format(pack.msgID, pack.luaBuffer == bodies[200]) end
            end)
            session.LuaThriftReceiver:Listen(function() error("not me") end)
            session.LuaThriftReceiver:Listen(function(id, serial, body)
              if id ~= 200900 then return table.insert(heard, ("%d %d %s"):format(id, serial, body == bodies[serial])) end
              session:SetOther_pub_k(Thrift.decode(body)[1])
              sender:Send(100901, 0, bodies[-1])
              sender:Send(100901, 7, bodies[7])
              sender:Send(100901, 200, bodies[200])
            end)
            session:Connect("127.0.0.1", {{_server.LoginEndPoint.Port}}, function()
              sender:Send(100900, 1, Thrift.encode { "10086", Thrift.as("i64", session:GetSelfPubk()) })
            end)
            """);
        // Two separators mean three lines, one for each echo.
        Until(() => Heard.Count(letter => letter == ';') == 2);
        // What was sent with serial 0 is answered with -1, which is why that body is kept under
        // the key -1.
        Assert.Equal("200901 -1 true; 200901 7 true; 200901 200 true", Heard);
        Assert.Equal("200901 true", _game.Eval("return seen"));
        // The key request leaves before a key is agreed and carries cipher 0. The three echoes
        // follow SetOther_pub_k and carry 7.
        Assert.Equal([0, 7, 7, 7], _received.Select(message => (int)message.Frame.Cipher));
        // The faulty listener fails once for each of the four answers, the key's and three echoes.
        // The listener after it still gets them.
        Assert.Equal(4, _game.Errors.Length);
        Assert.All(_game.Errors, error => Assert.Matches("^__receive.*not me", error));
    }

    /// <summary>
    /// In the scripts a table's index is the field's id, so positions count from 1 and gaps need
    /// [10] or [20]. A plain number is written as an i32, other kinds have to be named with as.
    /// </summary>
    [Theory]
    [InlineData("CSLoginMsg", "{ 'd1', 1, '0.1' }", "r[1], r[2], r[3]", "d1, 1, 0.1")]
    [InlineData("SCServerInfoMsg", "{ [10] = as('i64', 1700000000000), [20] = list('bool', { true, false }) }",
        "r[10], unpack(r[20])", "1700000000000, true, false")]
    [InlineData("SCLoginMsg", "{ { 7, list('string', { 'é' }), { [2] = as('byte', -1) } } }",
        "r[1][1], r[1][2][1], r[1][3][2]", "7, é, -1")]
    [InlineData("CSSetPropertiesMsg", "{ map('string', 'string', { name = 'Ann' }) }", "r[1].name", "Ann")]
    [InlineData("SCPingMsg", "{}", "next(r)", "nil")]
    public void The_scripts_Thrift_writes_and_reads_the_bytes_of_the_records(string record, string fields, string read, string expected)
    {
        // These are the vectors that the C# records are checked against, so both implementations
        // are held to the same bytes.
        var bytes = Vectors.All.records.Single(vector => vector.record == record).bytes;
        Assert.Equal(bytes, _game.Eval($"local as, list, map = Thrift.as, Thrift.list, Thrift.map return hex(Thrift.encode({fields}))"));
        Assert.Equal(expected, _game.Eval($"local r = Thrift.decode(unhex('{bytes}')) return {read}"));
    }

    /// <summary>
    /// Lua's number is a double, which holds whole numbers exactly up to 2^53, so an i64 is tried
    /// at 2^53 - 1 on either side of zero. The C# type of the number picks the kind in Tree, hence
    /// the cast to short.
    /// </summary>
    [Theory]
    [InlineData("i64", "-(2^53 - 1)", -9007199254740991)]
    [InlineData("i64", "2^53 - 1", 9007199254740991)]
    [InlineData("i16", "-32768", (short)-32768)]
    [InlineData("double", "-0.1", -0.1)]
    [InlineData("double", "0", 0.0)]
    [InlineData("double", "5e-324", double.Epsilon)]
    [InlineData("double", "1.7976931348623157e308", double.MaxValue)]
    [InlineData("double", "-math.huge", double.NegativeInfinity)]
    public void Its_numbers_are_exact_to_their_limits(string kind, string text, object number)
    {
        // Tree writes the expected bytes, so the script's encoder isn't checked against itself.
        var bytes = Convert.ToHexStringLower(new Tree { [1] = number }.ToBytes());
        Assert.Equal($"{bytes}, true",
            _game.Eval($"return hex(Thrift.encode {{ Thrift.as('{kind}', {text}) }}), Thrift.decode(unhex('{bytes}'))[1] == {text}"));
    }

    /// <summary>
    /// 2^31 is one more than an i32 can hold, and 63 in hex is the kind 99. The last row is a list
    /// of 200,000 (00030d40) empty records, each of them a single 00. Its elements alone just reach
    /// the limit, and the values around them exceed it. In each row pcall turns the error into text
    /// that can be searched.
    /// </summary>
    [Theory]
    [InlineData("Thrift.encode { 2^31 }", "is no i32")]
    [InlineData("Thrift.encode { 1.5 }", "is no i32")]
    [InlineData("Thrift.decode(unhex '0b00017fffffff')", "ends inside")]
    [InlineData("Thrift.decode(unhex '0f0001087fffffff')", "ends inside")]
    [InlineData("Thrift.decode(unhex '0f000108ffffffff00')", "a count of -1")]
    [InlineData("Thrift.decode(unhex '630001')", "no kind 99")]
    [InlineData("Thrift.decode(unhex('0c0001'):rep(65))", "too deep")]
    [InlineData("Thrift.decode(unhex '0f00010c00030d40' .. ('\\0'):rep(200001))", "more than 200000 values")]
    public void It_refuses_what_it_would_get_wrong(string call, string reason) =>
        Assert.Contains(reason, _game.Eval($"return pcall(function() {call} end)"));

    [Fact]
    public void The_link_logs_in_enciphered_shows_its_state_and_gives_each_answer_to_its_request()
    {
        // The label must exist under this name before the link opens, since the link shows its
        // state there.
        var text = new SceneObject("ServerState").Add<Label>();
        // Without a connection the request fails at once, and its callback gets the reason.
        _game.Eval("GameLink.request(100010, {}, function(_, why) table.insert(heard, why) end)");
        Open();
        // It says 0 ms because the game's clock stood still while the answer was on its way.
        Assert.Equal("connected, key agreed, 0 ms", text.Text);
        // Opening sends the key request, the login and a first 100010, in this order. The first
        // has cipher 0, the later ones are enciphered.
        Assert.Equal([(100900, 0), (100001, 7), (100010, 7)], _received.Select(message => (message.Frame.Id, (int)message.Frame.Cipher)));
        Assert.Equal("玩家7", _received.First().Link.User);

        // The first request stays unanswered, so its serial id must be skipped when the ids start again.
        _game.Eval("""
            right = 0
            GameLink.request(123, {}, function(_, why) table.insert(heard, why or "answered") end)
            local function echo(number)
              GameLink.request(100901, { number }, function(reply)
                if reply[1] == number then right = right + 1 end
                if number <= 400 then echo(number + 200) end
              end)
            end
            for number = 1, 200 do echo(number) end
            """);
        Until(() => _game.Eval("return right") == "600");
        _game.Eval("GameLink.close()");
        // The first reason is from the request made before opening. The second is that of request
        // 123, which closing the link ends.
        Assert.Equal("NotConnected; Disconnecting", Heard);
        // The server notices the close a little later, so this has to be waited for.
        Until(() => _server.OpenConnections == 0);
    }

    [Theory]
    [InlineData(Fault.FallSilent, "TimedOut")]
    [InlineData(Fault.Reset, "Disconnecting")]
    [InlineData(Fault.HugeLength, "Disconnecting")]
    public void The_link_comes_back_after_it_was_lost(Fault fault, string shown)
    {
        // Opening sends three frames, so the fault leaves the link time to log in.
        _server.Options = new() { Fault = fault, FaultAfter = 3 };
        Open();
        // Counted while the link is up, as a measure for the same state after the reconnect.
        int held = CountHeld();
        // New options apply to connections made later. The open one keeps its fault, and the next
        // one works.
        _server.Options = new();
        Pass(5);
        // Silence is noticed by the lack of an answer and needs a second stretch of five seconds.
        // The other faults end the connection themselves.
        if (fault == Fault.FallSilent) Pass(5);
        Until(() => State == shown);
        // Lets the pause before the next attempt run out.
        Pass(1);
        Until(() => State == "connected, key agreed" && _server.OpenConnections == 1);
        // Two different links show that a new connection was made. The equal count below shows
        // that the lost session and its listeners were let go.
        Assert.Equal(2, _received.Select(message => message.Link).Distinct().Count());
        Assert.Equal(held, CountHeld());
    }

    /// <summary>
    /// None of these is a whole number that a script can hold exactly: long.MaxValue lies beyond
    /// 2^53, and the last is a text.
    /// </summary>
    [Theory]
    [InlineData(long.MaxValue)]
    [InlineData(double.NaN)]
    [InlineData(1.5)]
    [InlineData("7")]
    public void The_link_tries_again_after_a_key_that_is_none(object key)
    {
        // This answer comes before the server's own, for which no request is left.
        void Forge(Link link, Frame frame) => link.Send(new Frame(200900, frame.Serial, new Tree { [1] = key }.ToBytes()));
        _server.Received += Forge;
        _game.Eval("GameLink.open('Ann')");
        Until(() => State == "BadReply");
        // No frame has run since BadReply was seen, so the link can't have tried again yet. Its
        // next attempt meets just the server's own answer.
        _server.Received -= Forge;
        Pass(1);
        Until(() => State == "connected, key agreed");
    }

    [Fact]
    public void The_link_takes_the_selected_server_and_a_restart_of_the_scripts_ends_it()
    {
        // Starting a server and disposing of it yields a port where nobody listens, so connecting
        // there is refused.
        var gone = GameServer.Start(0, 0);
        ServerListInstance._AddServer("gone", "127.0.0.1", gone.LoginEndPoint.Port, 1, 0, 0, 2);
        gone.Dispose();
        ServerListInstance.SelectServerConfig(ServerListInstance.GetServerByServerName("gone"));
        // The scripts must see the very object that was selected. It has index 1 because "own" was
        // added before it.
        Assert.Equal("true", _game.Eval("local servers = KZ.ServerListInstance return servers.s_ListServerConfigs[1] == servers.s_selectServer"));
        _game.Eval("GameLink.open('Ann')");
        Until(() => State == "ConnectionRefused");
        // With nothing selected the next attempt reaches "own", the one server still running.
        ServerListInstance.SelectServerConfig(null);
        Pass(1);
        Until(() => State == "connected, key agreed");

        KZGameBooterMgr.RestartLuaVM();
        Until(() => _server.OpenConnections == 0);
        // Longer than the link waits between attempts, so a link that had outlived the restart
        // would connect again here.
        Pass(10);
        Assert.Equal(("", 0), (State, _server.OpenConnections));
    }
}
