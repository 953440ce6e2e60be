/*
 * Tests how LuaThriftSender builds frames and LuaThriftReceiver reads them, without a socket in
 * between. Taken fetches the bytes that a Send has produced, and FrameOf builds frames by hand,
 * also faulty ones. Messages wraps a receiver: Read hands it chunks, calls Update and returns what
 * was delivered. Enciphered frames need a session with both keys, and its ciphers move on with
 * each frame, so frames must be handled in order and a repeated run needs a new session.
 */
using System;
using System.Buffers.Binary;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using Assets.Veltra.Core.Utils;
using Veltra.Framework.Cipher;
using Veltra.Framework.Network;
using Veltra.Framework.Network.LuaThrift;
using Xunit;

namespace Tests;

public class FrameTests
{
    static readonly Vectors.Key s_key = Vectors.All.keys[0];

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Sent_frames_are_as_agreed(bool withKey)
    {
        // One sender handles all rows, since each enciphered frame depends on those before it.
        var sender = SenderOf(withKey ? SessionWithKey() : new TCPSession());
        foreach (var row in withKey ? Vectors.All.sent : Vectors.All.sentPlain)
        {
            sender.Send(row.id, row.serial, Convert.FromHexString(row.body));
            Assert.Equal(row.frame, Convert.ToHexStringLower(Taken(sender)));
        }
    }

    [Fact]
    public void Bodies_above_64_bytes_are_deflated_and_nothing_of_a_longer_one_follows()
    {
        var sender = SenderOf(new TCPSession());
        var receiver = new Messages();
        // The longest body comes before the shortest deflated one, so bytes left over from it
        // would show up when the 65 bytes are read back.
        foreach (int length in (int[])[64, 5_000, 65])
        {
            // Dividing by 9 gives runs of nine equal bytes, which deflate well: 65 bytes hold the
            // values 0 to 7.
            byte[] body = [.. Enumerable.Range(0, length).Select(i => (byte)(i / 9))];
            sender.Send(1, 1, body);
            byte[] frame = Taken(sender);
            // Byte 5 of a frame is its compression mark, and 1 means deflated.
            Assert.Equal(length > 64, frame[5] == 1);
            Assert.Equal(Convert.ToHexStringLower(body), receiver.Read(frame).Single().Body);
        }
    }

    [Fact]
    public void Forced_plain_frames_leave_the_receiving_side_alone()
    {
        var session = SessionWithKey();
        session.SetForce_canel_encrypt(true);
        var sender = SenderOf(session);
        sender.Send(100001, 0, "abc"u8);
        // In order: the id 100001 (0x186a1), a zero each for cipher and compression, four zero
        // bytes, the length 3, "abc" and the closing sum byte, here zero.
        Assert.Equal("000186a10000000000000000000361626300", Convert.ToHexStringLower(Taken(sender)));
        // These frames are enciphered, so reading them proves that the switch affected sending
        // alone.
        Assert.Equal(Vectors.All.received.Length, new Messages(session).Read(ReceivedBytes).Count);
    }

    [Fact]
    public void A_bad_body_source_is_refused_and_leaves_nothing_to_be_sent()
    {
        var sender = SenderOf(new TCPSession());
        unsafe
        {
            Assert.ThrowsAny<ArgumentException>(() => sender.Send(1, 1, -1, null));
            Assert.ThrowsAny<ArgumentException>(() => sender.Send(1, 1, 1, null));
        }
        // The refusal has to come before anything reaches the buffer, or half a frame would go out
        // with the next one.
        Assert.True(sender.IsEmpty);
    }

    [Fact]
    public void Received_frames_are_read_wherever_they_are_cut()
    {
        byte[] bytes = ReceivedBytes;
        // A serial of 0 in a frame is delivered as -1.
        var expected = Vectors.All.received.Select(row => (row.id, row.serial == 0 ? -1 : row.serial, row.body));
        // The cut goes through each position, including both ends, where one chunk is empty.
        for (int cut = 0; cut <= bytes.Length; cut++)
            Assert.Equal(expected, new Messages(SessionWithKey()).Read(bytes[..cut], bytes[cut..]));
    }

    [Fact]
    public void Of_many_frames_at_once_some_wait_for_the_next_call()
    {
        using var game = new TestGame();
        var receiver = new Messages();
        byte[] frame = Convert.FromHexString(Vectors.All.received[0].frame);
        Assert.Equal(170, receiver.Read([.. Enumerable.Repeat(frame, 200).SelectMany(f => f)]).Count);
        Assert.True(receiver.LimitReached);
        // The cast makes this a single empty chunk, so no new bytes arrive and the 30 messages are
        // those left from the 200.
        Assert.Equal(30, receiver.Read((byte[])[]).Count);
        Assert.False(receiver.LimitReached);
        Assert.Single(game.Log, line => line.Text == "------_ProcessReadState___ to many levels");
    }

    [Fact]
    public void A_frame_delivers_what_waited_when_it_began_for_50_ms()
    {
        using var game = new TestGame();
        var clock = new HandClock();
        Session.Clock = clock;
        var receiver = new Messages();
        // This listener works beside the one that records messages. A body 01 makes another frame
        // arrive during delivery, and other bodies use up 25 ms each.
        receiver.Listen((_, _, body) =>
        {
            byte[] answer = FrameOf(0, 0, "AA");
            if (body.Span[0] == 1) receiver.ReceiveBytes(answer, answer.Length);
            else clock.Move(TimeSpan.FromMilliseconds(25));
        });
        // The two answers that arrive during this call wait for the next one. There they take 25
        // ms each, which uses up the 50 ms, so 02 is left for the third call.
        Assert.Equal(["01", "01"], Bodies(FrameOf(0, 0, "01"), FrameOf(0, 0, "01")));
        Assert.Equal(["aa", "aa"], Bodies(FrameOf(0, 0, "02")));
        Assert.Equal(["02"], Bodies());

        IEnumerable<string> Bodies(params byte[][] chunks) => receiver.Read(chunks).Select(message => message.Body);
    }

    [Fact]
    public void A_wrong_sum_is_logged_and_the_message_delivered()
    {
        using var game = new TestGame();
        byte[] frame = Convert.FromHexString(Vectors.All.received[2].frame);
        // The last byte is the sum, and flipping its lowest bit turns 245 into 244.
        frame[^1] ^= 1;
        Assert.Equal(Vectors.All.received[2].body, new Messages(SessionWithKey()).Read(frame).Single().Body);
        Assert.Single(game.Log, line => line.Text == "消息 200001 CRC不一致，rvc : 244 ，calc : 245");
    }

    [Theory]
    [InlineData(2, "6162")] // an unknown mark
    [InlineData(1, "")] // nothing to inflate
    public void Only_a_deflated_body_is_inflated(byte compression, string body) =>
        Assert.Equal(body, new Messages().Read(FrameOf(0, compression, body)).Single().Body);

    /// <summary>
    /// The length field may claim up to 16 MiB and a body may inflate to at most 64 MiB, so the
    /// rows go one byte beyond each. The cut drops ten hex digits, which are five bytes. The
    /// checksum for 100 zero bytes ends in the digit 1, so putting 0 there makes it wrong.
    /// </summary>
    public static TheoryData<byte[], Type, string> BadFrames => new()
    {
        { FrameOf(0, 0, "", -1), typeof(InvalidDataException), "7 claims a body of -1 bytes" },
        { FrameOf(0, 0, "", (16 << 20) + 1), typeof(InvalidDataException), "7 claims a body of 16777217 bytes" },
        { FrameOf(0, 1, "6162"), typeof(InvalidDataException), "7 with a deflated body of 2 bytes" },
        { FrameOf(0, 1, Deflated(100)[..^10]), typeof(InvalidDataException), "7 with a deflated body" }, // cut off
        { FrameOf(0, 1, Deflated(100)[..^1] + "0"), typeof(InvalidDataException), "7 with a deflated body" }, // a wrong checksum
        { FrameOf(0, 1, Deflated((64 << 20) + 1)), typeof(InvalidDataException), "more than 67108864 bytes" },
        { FrameOf(5, 0, "61"), typeof(UnknownCipherException), "" },
    };

    /// <summary>
    /// Without discovery enumeration the rows are built when the test runs; one of them deflates
    /// more than 64 MiB.
    /// </summary>
    [Theory]
    [MemberData(nameof(BadFrames), DisableDiscoveryEnumeration = true)]
    public void A_bad_frame_ends_the_reading(byte[] frame, Type kind, string text)
    {
        var error = Assert.Throws(kind, () => new Messages(SessionWithKey()).Read(frame));
        Assert.Contains(text, error.Message);
    }

    /// <summary>Scripts can hold on to the receivers of many closed sessions.</summary>
    [Fact]
    public void A_receiver_keeps_no_inflated_message()
    {
        // At 60 MiB the message stays below the inflating limit, and keeping even one would exceed
        // the 30 MiB allowed below.
        const int length = 60 << 20;
        byte[] good = FrameOf(0, 1, Deflated(length)), bad = FrameOf(0, 1, Deflated(length)[..^10]);
        // Both frames exist before this measurement, so they don't count as growth.
        long before = GC.GetTotalMemory(forceFullCollection: true);
        var receivers = new[] { good, bad }.Select(static frame =>
        {
            var receiver = new LuaThriftReceiver();
            // The cut frame throws here after inflating has begun. The exception is dropped
            // because only the memory that stays behind matters.
            Record.Exception(() => receiver.ReceiveBytes(frame, frame.Length));
            receiver.Update();
            return receiver;
        }).ToArray();
        Assert.InRange(GC.GetTotalMemory(forceFullCollection: true) - before, long.MinValue, length / 2);
        // Without this the receivers could be collected before the measurement, which would then
        // prove nothing.
        GC.KeepAlive(receivers);
    }

    [Fact]
    public void Without_a_key_an_enciphered_frame_ends_the_reading()
    {
        using var game = new TestGame();
        Assert.ThrowsAny<Exception>(() => new Messages(new TCPSession()).Read(FrameOf(7, 0, "61")));
        Assert.Equal(["Session GetCipherHolder failed, dh_key = null NOT SET ", "ProtocolReceiver 需要对消息解密 但CipherHolder = null"],
            game.Log.Select(line => line.Text));
    }

    static byte[] ReceivedBytes => [.. Vectors.All.received.SelectMany(row => Convert.FromHexString(row.frame))];

    static TCPSession SessionWithKey()
    {
        // The user id goes into the cipher key, so it must be the one that belongs to these
        // exchange values.
        LuaCommonUtils.SetUserID(s_key.userId);
        var session = new TCPSession { dh_key = new(s_key.clientPublic, s_key.clientPrivate) };
        session.SetOther_pub_k(s_key.serverPublic);
        return session;
    }

    static LuaThriftSender SenderOf(Session session)
    {
        var sender = new LuaThriftSender();
        sender.Init(session);
        return sender;
    }

    /// <summary>
    /// After each Send this gives just the new frame, which lets tests use one sender repeatedly.
    /// </summary>
    static byte[] Taken(Sender sender) => sender.GetInternalBuffer()[..sender.GetBufferSliceCount()];

    /// <summary>A frame with the id 7, whose length field can be given a wrong value.</summary>
    static byte[] FrameOf(byte cipher, byte compression, string body, int? length = null)
    {
        // The body length stands at offset 10 in big-endian order, the body follows at 14, and the
        // last byte is the sum.
        byte[] bytes = Convert.FromHexString(body), frame = [0, 0, 0, 7, cipher, compression, 0, 0, 0, 0, 0, 0, 0, 0, .. bytes, 0];
        BinaryPrimitives.WriteInt32BigEndian(frame.AsSpan(10), length ?? bytes.Length);
        return frame;
    }

    static string Deflated(int length)
    {
        var result = new MemoryStream();
        // The stream writes its last data and the checksum when it is disposed, so the result is
        // read after this block.
        using (var deflater = new System.IO.Compression.ZLibStream(result, System.IO.Compression.CompressionLevel.Fastest))
            deflater.Write(new byte[length]);
        return Convert.ToHexString(result.ToArray());
    }

    /// <summary>A receiver with its finished messages.</summary>
    sealed class Messages : LuaThriftReceiver
    {
        readonly List<(int Id, int Serial, string Body)> _all = [];

        public Messages(Session? session = null)
        {
            if (session != null) Init(session);
            Listen((id, serial, body) => _all.Add((id, serial, Convert.ToHexStringLower(body.Span))));
        }

        /// <summary>Receives the chunks and returns the messages that they complete.</summary>
        public List<(int Id, int Serial, string Body)> Read(params byte[][] chunks)
        {
            foreach (byte[] chunk in chunks) ReceiveBytes(chunk, chunk.Length);
            // Frames are taken in by ReceiveBytes but delivered by Update, so clearing between the
            // two leaves exactly what this Update delivers.
            _all.Clear();
            Update();
            // The caller gets a copy, because the next Read clears the list.
            return [.. _all];
        }
    }
}
