using System;
using System.IO;

namespace Engine;

/// <summary>A movie's sound, cut or padded with silence to the length of its pictures, because it is the movie's clock.</summary>
sealed class MovieSound(Movie movie, SampleFormat format) : SampleReader(format.Rate, format.Channels)
{
    static readonly SampleFormat s_silence = new(Mixer.Rate, 1, 16, false);

    long _left = (long)Math.Ceiling(movie.Length * format.Rate);
    byte[] _bytes = [];
    int _chunk, _chunkAt;

    public MovieSound(Movie movie) : this(movie, movie.SoundFormat ?? s_silence) { }

    public override int Read(Span<float> into)
    {
        var frames = (int)Math.Min(_left, into.Length / Channels);
        _left -= frames;
        into = into[..(frames * Channels)];
        var rest = into;
        while (rest.Length > 0 && _chunk < movie.Sound.Count)
        {
            var count = ReadChunk(rest);
            rest = rest[count..];
            if (count > 0) continue;
            _chunk++;
            _chunkAt = 0;
        }
        rest.Clear();
        return into.Length;
    }

    /// <summary>Returns the number of floats written; 0 at the end of the current chunk.</summary>
    int ReadChunk(Span<float> into)
    {
        var (position, length) = movie.Sound[_chunk];
        var frames = Math.Min((length - _chunkAt) / format.FrameSize, into.Length / Channels);
        var at = position + _chunkAt;
        var size = frames * format.FrameSize;
        _chunkAt += size;
        into = into[..(frames * Channels)];
        try { format.Decode(movie.Bytes(at, size, ref _bytes), into); }
        // The movie was closed or its file has become unreadable. The picture decoder reports that.
        catch (Exception e) when (e is IOException or ObjectDisposedException) { into.Clear(); }
        return into.Length;
    }
}
