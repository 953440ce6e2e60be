/*
 * Checks LoopByteBuffer, a byte ring that grows when a write doesn't fit. One test compares it
 * with a Queue over many random reads and writes, others pin its growth, its byte order and what a
 * failed read leaves behind. The last has one thread write while another reads, which is how bytes
 * could get lost or mixed up during growth.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using System.Threading;
using Veltra.Framework.Buffer;
using Xunit;

namespace Tests;

public class RingTests
{
    [Fact]
    public void It_gives_back_what_a_plain_queue_would()
    {
        // The fixed seed makes a failure repeatable.
        var random = new Random(5);
        var ring = new LoopByteBuffer(0);
        var queue = new Queue<byte>();
        for (int round = 0; round < 20_000; round++)
        {
            // The upper bound is exclusive and rises with the rounds, from single bytes at first
            // to at most 39 at the end.
            var bytes = new byte[random.Next(1, 1 + round / 500)];
            random.NextBytes(bytes);
            if (random.Next(2) == 0)
            {
                ring.WriteBytes(bytes, bytes.Length);
                foreach (byte b in bytes) queue.Enqueue(b);
            }
            else if (bytes.Length <= queue.Count)
            {
                ring.ReadBytes(bytes, bytes.Length);
                Assert.Equal([.. bytes.Select(_ => queue.Dequeue())], bytes);
            }
            // One byte of the capacity stays unused, so what is held and what is free add up to
            // Capacity - 1.
            Assert.Equal((queue.Count, ring.Capacity - 1), (ring.Count, ring.Count + ring.AviliableSize));
        }
    }

    /// <summary>
    /// A ring of 4 holds 3 bytes, so the fourth makes it grow to 8. Growth is not a plain doubling:
    /// 65,536 bytes written into an empty ring of that capacity give 131,073.
    /// </summary>
    [Theory]
    [InlineData(4, 0, 3, 4)]
    [InlineData(4, 3, 1, 8)]
    [InlineData(65_536, 0, 65_535, 65_536)]
    [InlineData(65_536, 0, 65_536, 131_073)]
    [InlineData(65_536, 65_000, 1_000, 131_072)]
    public void It_grows_when_it_must(int capacity, int waiting, int written, int expected)
    {
        var ring = new LoopByteBuffer(capacity);
        ring.WriteBytes(new byte[waiting], waiting);
        ring.WriteBytes(new byte[written], written);
        Assert.Equal((expected, waiting + written), (ring.Capacity, ring.Count));
    }

    [Fact]
    public void Numbers_are_big_endian_and_wait_until_they_are_whole()
    {
        var ring = new LoopByteBuffer(8);
        // The ring is empty but stands at position 6 of 8, so the four bytes of the int take the
        // places 6, 7, 0 and 1.
        ring.SeekWrite(6);
        ring.SeekRead(6); // so that the next number wraps
        ring.WriteInt(-2);
        Assert.Equal(-2, ring.ReadInt());
        ring.WriteBytes([0x80, 0, 7], 3);
        // Three bytes are no int. The failed read must consume none of them, as 80 00 is then read
        // as -32768 and the 7 after it.
        Assert.Throws<BufferOutOfRangeException>(() => ring.ReadInt());
        Assert.Equal((short.MinValue, 7), (ring.ReadShort(), ring.ReadByte()));
        ring.WriteShort(1);
        var error = Assert.ThrowsAny<Exception>(() => ring.ReadBytes(new byte[10], 10));
        Assert.Equal("SeekReadBytes has not enough bytes 10", error.Message);
        // The failed read of ten bytes left the two waiting ones in place.
        Assert.Equal(1, ring.ReadShort());
    }

    [Fact]
    public void One_thread_reads_while_another_makes_it_grow()
    {
        const int total = 3_000_000;
        // The tiny capacity forces the ring to grow repeatedly while the other thread reads.
        var ring = new LoopByteBuffer(4);
        var writer = new Thread(() =>
        {
            var random = new Random(1);
            for (int at = 0, count; at < total; at += count)
            {
                // Now and then the ring runs empty, so that it doesn't only grow.
                while (at % 64 == 0 && ring.Count > 100_000) Thread.Yield();
                count = Math.Min(random.Next(1, 2_000), total - at);
                // Each byte is its position modulo 251, so the reader can tell from the position
                // alone what must come. The period is no power of two, so a shift by one wouldn't
                // go unnoticed.
                ring.WriteBytes([.. Enumerable.Range(at, count).Select(i => (byte)(i % 251))], count);
            }
        });
        writer.Start();
        var bytes = new byte[3_000];
        for (int at = 0, count; at < total; at += count)
        {
            // Count may be 0, and then the loop just asks again. As this thread alone reads, the
            // bytes counted here are still there for ReadBytes.
            count = Math.Min(ring.Count, bytes.Length);
            ring.ReadBytes(bytes, count);
            for (int i = 0; i < count; i++)
                if (bytes[i] != (byte)((at + i) % 251)) Assert.Fail($"Byte {at + i} is wrong");
        }
        writer.Join();
        Assert.Equal(0, ring.Count);
    }
}
