/*
 * Holds the game server's wire format to recorded vectors and then talks to a running server over
 * TCP. The vector tests cover keys, ciphers, frames and records, mostly by decoding a row and
 * comparing it with the expected hex or by writing it back to the same bytes. The live tests build
 * requests from Wire and Tree themselves and look at the raw answers, so they also show the order
 * of a session: exchange public keys, derive the key, then encipher.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Net.Sockets;
using Services;
using Xunit;

namespace Tests;

public class GameServerTests
{
    /// <summary>
    /// The key of the first row serves for the cipher rows and the enciphered frames, so these
    /// vectors depend on that row.
    /// </summary>
    static readonly byte[] s_key = Convert.FromHexString(Vectors.All.keys[0].key);

    [Fact]
    public void Keys_and_ciphers_are_as_agreed()
    {
        foreach (var row in Vectors.All.keys)
        {
            Assert.Equal((row.clientPublic, row.serverPublic), (Ciphers.PublicOf(row.clientPrivate), Ciphers.PublicOf(row.serverPrivate)));
            Assert.Equal(row.key, Convert.ToHexStringLower(Ciphers.KeyOf(row.userId, row.serverPrivate, row.clientPublic)));
        }
        var ciphers = new Ciphers(s_key);
        foreach (var row in Vectors.All.ciphers)
        {
            byte[] body = Convert.FromHexString(row.input);
            // Apply changes the body in place. The rows give only the beginning and the end of the
            // result, so the middle isn't compared.
            ciphers.Apply((byte)row.type, body);
            Assert.StartsWith(row.first, Convert.ToHexStringLower(body));
            Assert.EndsWith(row.last, Convert.ToHexStringLower(body));
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Frames_of_clients_are_read_as_agreed(bool withKey)
    {
        var ciphers = withKey ? new Ciphers(s_key) : null;
        foreach (var row in withKey ? Vectors.All.sent : Vectors.All.sentPlain)
        {
            var wire = Wire.Read(From(row.frame), ciphers);
            Assert.Equal((row.id, row.type, (byte)row.serial, row.body),
                (wire.Id, wire.Cipher, wire.Serial, Convert.ToHexStringLower(wire.Body)));
        }
    }

    [Fact]
    public void Frames_of_servers_are_written_as_agreed()
    {
        // Reading and writing get a Ciphers each, so that using one can't disturb the other.
        Ciphers reading = new(s_key), writing = new(s_key);
        foreach (var row in Vectors.All.received)
        {
            // The frame is written with the deflated bytes as they were read, because another deflater may produce others.
            var wire = Wire.Read(From(row.frame), reading, closed: false);
            Assert.Equal(row.body, Convert.ToHexStringLower(wire.Deflated == 1 ? Wire.Inflate(wire.Body) : wire.Body));
            Assert.Equal(row.frame, Convert.ToHexStringLower(wire.ToBytes(writing)));
        }
    }

    [Fact]
    public void Records_are_read_and_written_as_agreed()
    {
        foreach (var row in Vectors.All.records)
            Assert.Equal(row.bytes, Convert.ToHexStringLower(new Tree(Convert.FromHexString(row.bytes)).ToBytes()));
        // The third record is also looked into, because a round trip alone wouldn't show text that
        // is decoded wrongly. Field 1 is a nested record whose field 2 is a list, and its first
        // element isn't ASCII.
        var login = new Tree(Convert.FromHexString(Vectors.All.records[2].bytes));
        Assert.Equal("é", ((List<object>)((Tree)login[1])[2])[0]);
    }

    [Fact]
    public void A_request_that_ends_early_is_told_of()
    {
        using var game = new TestGame();
        using var server = GameServer.Start(0, 0);
        using var client = new TcpClient("127.0.0.1", server.LoginEndPoint.Port);
        // The four-byte body breaks off within a field. The server must close the connection
        // without an answer, which ReadByte reports as -1.
        client.GetStream().Write(new Wire(100001, 0, 0, 0, [11, 0, 1, 0]).ToBytes(null));
        Assert.Equal(-1, client.GetStream().ReadByte());
        Assert.Contains(game.Log, line => line.Kind == Engine.LogKind.Error && line.Text.Contains("4 bytes end inside"));
    }

    [Fact]
    public void It_enciphers_only_after_the_client_did()
    {
        using var server = GameServer.Start(0, 0);
        server.Options = new() { Cipher = ReplyCipher.ChaCha20, Deflating = Deflating.Above64Bytes, CutsAndJoins = true };
        using var client = new TcpClient("127.0.0.1", server.LoginEndPoint.Port);
        long secret = Ciphers.NewSecret();
        // The keys are exchanged in plain frames. Both sides reach the same key, the client from
        // its own secret and the public number in field 1 of the answer.
        Send(100900, new Tree { [1] = "Ann", [2] = Ciphers.PublicOf(secret) }, 0, null);
        byte[] key = Ciphers.KeyOf("Ann", secret, (long)new Tree(Answer(null).Body)[1]);
        Ciphers sending = new(key), reading = new(key);

        // The server is set to ChaCha20, yet this answer must be plain, as the request was.
        Send(100003, new Tree { [1] = new Dictionary<object, object> { ["hat"] = "red", ["text"] = new string('x', 100) } }, 0, null);
        Assert.Equal(0, Answer(null).Cipher);
        // The request comes enciphered as type 7, and the answer may now use the server's own
        // choice, type 9. The hundred letters bring its body above 64 bytes, so it is deflated
        // too.
        Send(100002, new Tree { [1] = new HashSet<object> { "text", "shoes" } }, 7, sending);
        var properties = Answer(reading);
        Assert.Equal((200002, 9, 1), (properties.Id, properties.Cipher, properties.Deflated));
        var tree = new Tree(Wire.Inflate(properties.Body));
        // Of the two names asked for, "shoes" was never set and is left out; "hat" was set but not
        // asked for.
        Assert.Equal([KeyValuePair.Create<object, object>("text", new string('x', 100))], (Dictionary<object, object>)((Tree)tree[2])[1]);

        // One request brings 500 answers, which must arrive whole and in order, however the server
        // cuts and joins its writes.
        Send(100902, new Tree { [1] = 500 }, 7, sending);
        Assert.Equal(Enumerable.Range(0, 500), Enumerable.Range(0, 500).Select(_ => (int)new Tree(Answer(reading).Body)[1]));

        void Send(int id, Tree body, byte cipher, Ciphers? ciphers) =>
            client.GetStream().Write(new Wire(id, cipher, 0, 3, body.ToBytes()).ToBytes(ciphers));

        Wire Answer(Ciphers? ciphers)
        {
            var wire = Wire.Read(count => Read(client.GetStream(), count), ciphers, closed: false);
            Assert.Equal(3, wire.Serial);
            return wire;
        }
    }

    /// <summary>
    /// Returns a reader that hands out the frame's next bytes on each call. Asking for more than is
    /// left throws, so a wrongly computed length fails the test.
    /// </summary>
    static Func<int, byte[]> From(string frame)
    {
        var stream = new MemoryStream(Convert.FromHexString(frame));
        return count => Read(stream, count);
    }

    static byte[] Read(Stream from, int count)
    {
        var bytes = new byte[count];
        from.ReadExactly(bytes);
        return bytes;
    }
}
