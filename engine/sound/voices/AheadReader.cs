using System;
using System.Collections.Concurrent;
using System.Threading;

namespace Engine;

/// <summary>Buffers a slow reader: the decoder thread reads ahead, so that the mixer never waits for it.</summary>
sealed class AheadReader : SampleReader
{
    const int BlockFrames = 16_384, BlockCount = 3;

    /// <summary>The decoder thread's queue. Each entry requests one block of that reader.</summary>
    static readonly BlockingCollection<AheadReader> s_due = [];

    readonly SampleReader _source;
    readonly float[][] _blocks = new float[BlockCount][];
    readonly int[] _lengths = new int[BlockCount];
    readonly SemaphoreSlim _filled = new(0);
    int _toFill, _reading = -1, _at, _length;
    bool _isWaiting = true;

    static AheadReader() => new Thread(FillAll) { IsBackground = true, Name = "Sound decoder" }.Start();

    public AheadReader(SampleReader source) : base(source.Rate, source.Channels)
    {
        _source = source;
        for (var i = 0; i < BlockCount; i++)
        {
            _blocks[i] = new float[BlockFrames * Channels];
            s_due.Add(this);
        }
    }

    public override int Read(Span<float> into)
    {
        if (_at == _length && !TakeNext()) return Late;
        var count = Math.Min(into.Length, _length - _at);
        _blocks[_reading].AsSpan(_at, count).CopyTo(into);
        _at += count;
        return count;
    }

    /// <summary>
    /// False when the next block isn't ready. Without a device this blocks, so the same frames always give the same sound.
    /// </summary>
    bool TakeNext()
    {
        if (!_isWaiting) s_due.Add(this);
        _isWaiting = !_filled.Wait(SoundDevice.IsOpen ? 0 : Timeout.Infinite);
        if (_isWaiting) return false;
        _reading = (_reading + 1) % BlockCount;
        _at = 0;
        _length = _lengths[_reading];
        return true;
    }

    static void FillAll()
    {
        foreach (var reader in s_due.GetConsumingEnumerable()) reader.Fill();
    }

    void Fill()
    {
        var block = _blocks[_toFill];
        var length = 0;
        try
        {
            while (length < block.Length)
            {
                var more = _source.Read(block.AsSpan(length));
                if (more <= 0) break;
                length += more;
            }
        }
        catch (Exception e) { Log.Exception(e, "sound"); }
        _lengths[_toFill] = length;
        _toFill = (_toFill + 1) % BlockCount;
        _filled.Release();
    }
}
