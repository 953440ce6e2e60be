/*
 * Takes 100 bytes through a LoopByteBuffer and, for comparison, through a Pipe, on one thread.
 * Each call reads out all that it wrote, so the next one starts with nothing left over.
 */
using System;
using System.Buffers;
using System.IO.Pipelines;
using Veltra.Framework.Buffer;

namespace Bench.net;

public sealed class RingMeasures
{
    readonly byte[] _bytes = new byte[100];
    readonly LoopByteBuffer _ring = new(65_536);
    readonly Pipe _pipe = new();

    [Measure("100 bytes through the ring", Peer = nameof(ThroughPipe), Target = 0.5, TargetBytes = 0)]
    public void ThroughRing()
    {
        _ring.WriteBytes(_bytes, _bytes.Length);
        _ring.ReadBytes(_bytes, _bytes.Length);
    }

    public void ThroughPipe()
    {
        _bytes.CopyTo(_pipe.Writer.GetSpan(_bytes.Length));
        _pipe.Writer.Advance(_bytes.Length);
        // TryRead sees only flushed bytes. The flush doesn't wait, as 100 bytes are below the
        // default pause threshold.
        _pipe.Writer.FlushAsync().GetAwaiter().GetResult();
        _pipe.Reader.TryRead(out var result);
        result.Buffer.CopyTo(_bytes);
        _pipe.Reader.AdvanceTo(result.Buffer.End);
    }
}
