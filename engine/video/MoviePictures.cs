using System;
using System.IO;
using System.Threading;
using SkiaSharp;

namespace Engine;

/// <summary>Shows a movie's pictures in a texture, double-buffered: a pool thread decodes the next picture into the spare buffer.</summary>
sealed unsafe class MoviePictures : IThreadPoolWorkItem
{
    /// <summary>
    /// In seconds: how far ahead a picture is decoded at most. After a single long frame, the next one is expected to be as long, and the
    /// movie would stand still until the picture for that time is due.
    /// </summary>
    const double LongestLead = 0.1;

    readonly ManualResetEventSlim _isReady = new(true);
    byte[] _shown, _next, _bytes = [];
    bool _isGood;

    /// <summary>
    /// Indexes into <see cref="Movie.Pictures"/>: the picture that is shown, and the one in the spare buffer or being decoded into
    /// it.
    /// </summary>
    int _at = -1, _read = -1;

    /// <summary>Decodes the first good picture. Throws <see cref="InvalidDataException"/> when none can be decoded.</summary>
    public MoviePictures(Movie movie)
    {
        Movie = movie;
        _shown = new byte[movie.Width * movie.Height * 4];
        _next = new byte[_shown.Length];
        while (!_isGood && ++_read < movie.Pictures.Count) Decode();
        if (!_isGood) throw new InvalidDataException("none of its pictures can be decoded");
    }

    public Movie Movie { get; }

    /// <summary>The exception that stopped the reading, or null.</summary>
    public Exception? Fault { get; private set; }

    public void ShowFirst(Texture2D texture) => Take(texture);

    /// <summary>Rewinds to the first picture.</summary>
    public void Restart() => _at = _read = -1;

    /// <summary>
    /// Shows the picture for <paramref name="time"/> and starts decoding the one for <paramref name="nextTime"/>. Unless
    /// <paramref name="waits"/> is set, a picture that isn't ready is shown by a later call.
    /// </summary>
    public void Show(Texture2D texture, double time, double nextTime, bool waits)
    {
        if (waits) _isReady.Wait();
        else if (!_isReady.IsSet) return;
        var due = DueAt(time);
        if (waits && due > _at && due != _read)
        {
            Begin(due);
            _isReady.Wait();
        }
        if (_read > _at && _read <= due) Take(texture);
        if (_read <= _at && _at + 1 < Movie.Pictures.Count) Begin(Math.Max(_at + 1, DueAt(Math.Min(nextTime, time + LongestLead))));
    }

    void IThreadPoolWorkItem.Execute()
    {
        try { Decode(); }
        catch (Exception e) { Fault = e; }
        _isReady.Set();
    }

    /// <summary>Shows the decoded picture; one that failed to decode is skipped.</summary>
    void Take(Texture2D texture)
    {
        _at = _read;
        if (!_isGood) return;
        (_shown, _next) = (_next, _shown);
        texture.Reset(Movie.Width, Movie.Height, TextureFormat.RGBA32, _shown);
    }

    int DueAt(double time)
    {
        var due = Math.Max(_at, 0);
        while (due + 1 < Movie.Pictures.Count && Movie.TimeOf(Movie.Pictures[due + 1].Number) <= time + Time.Rounding) due++;
        return due;
    }

    void Begin(int picture)
    {
        _read = picture;
        _isReady.Reset();
        ThreadPool.UnsafeQueueUserWorkItem(this, preferLocal: false);
    }

    void Decode()
    {
        _isGood = false;
        var (_, position, length) = Movie.Pictures[_read];
        var file = Movie.Bytes(position, length, ref _bytes);
        fixed (byte* first = file)
        {
            using var data = SKData.Create((nint)first, file.Length);
            using var codec = SKCodec.Create(data);
            _isGood = codec is not null && Decode(codec);
        }
    }

    /// <summary>Decodes row by row, because textures store the bottom row first.</summary>
    bool Decode(SKCodec codec)
    {
        var layout = new SKImageInfo(Movie.Width, Movie.Height, SKColorType.Rgba8888, SKAlphaType.Opaque);
        if (codec.Info.Size != layout.Size || codec.StartScanlineDecode(layout) != SKCodecResult.Success) return false;
        fixed (byte* lowest = _next)
            for (var row = layout.Height - 1; row >= 0; row--)
                if (codec.GetScanlines((nint)(lowest + (long)row * layout.RowBytes), 1, layout.RowBytes) != 1) return false;
        return true;
    }
}
