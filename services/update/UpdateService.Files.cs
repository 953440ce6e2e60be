using System;
using System.Buffers;
using System.Collections.Generic;
using System.Diagnostics;
using System.IO;
using System.Linq;
using System.Net.Http.Headers;
using System.Threading;
using System.Threading.Tasks;
using Engine;

namespace Services;

sealed partial class UpdateService
{
    const int LargestPiece = 256 << 10, PiecesPerSecond = 50;

    readonly Lock _line = new();
    readonly Stopwatch _clock = Stopwatch.StartNew();

    /// <summary>The time at which the line is free again.</summary>
    TimeSpan _lineFree;

    string? Find(string below, string name) =>
        SafePath.Inside(Path.Join(folder, below), name) is { } file && File.Exists(file) ? file : null;

    async Task SendFile(Exchange exchange, string? path, string name, SwitchesInForce switches)
    {
        if (path is null)
        {
            await exchange.Answer(404);
            return;
        }
        using var file = File.OpenRead(path);
        var length = file.Length;
        var range = switches.Are.NoRanges || length == 0 ? null : Asked(exchange.Range, length);
        var (from, end) = range ?? (0, length);
        if (range is not null && from >= end)
        {
            await exchange.SendHead(416, 0, $"Content-Range: bytes */{length}\r\n");
            return;
        }
        await (range is null
            ? exchange.SendHead(200, length)
            : exchange.SendHead(206, end - from, $"Content-Range: bytes {from}-{end - 1}/{length}\r\n"));

        // The last byte: no hash leaves it out, and no resumed transfer begins behind it.
        var bad = switches.Strikes("bad-bytes " + name, switches.Are.BadBytes.GetValueOrDefault(name)) ? end - 1 : -1;
        if (switches.Are.Cut.TryGetValue(name, out var cut) && cut < end - from && switches.Strikes("cut " + name, 1)) end = from + cut;
        await SendBody(exchange, file, from, end, bad);
    }

    /// <summary>The first byte and the one behind the last. Null for anything but one range of bytes: that gets the whole file.</summary>
    static (long From, long End)? Asked(string? header, long length)
    {
        if (!RangeHeaderValue.TryParse(header, out var asked) || asked is not { Unit: "bytes", Ranges.Count: 1 }) return null;
        var range = asked.Ranges.First();
        return range.From is { } from
            ? (from, Math.Min(range.To ?? length, length - 1) + 1)
            : (Math.Max(length - range.To!.Value, 0), length);
    }

    async Task SendBody(Exchange exchange, FileStream file, long from, long end, long badByte)
    {
        var buffer = ArrayPool<byte>.Shared.Rent(LargestPiece);
        file.Position = from;
        while (from < end)
        {
            var rate = services.Switches.Rate;
            var count = (int)Math.Min(end - from, rate > 0 ? Math.Clamp(rate / PiecesPerSecond, 1, LargestPiece) : LargestPiece);
            file.ReadExactly(buffer, 0, count);
            from += count;
            if (from - 1 == badByte) buffer[count - 1] ^= 0xFF;
            if (rate > 0) await Task.Delay(Reserve(TimeSpan.FromSeconds((double)count / rate)), exchange.Stop);
            await exchange.Send(buffer.AsMemory(0, count));
        }
        ArrayPool<byte>.Shared.Return(buffer);
    }

    /// <summary>All transfers share one line. Reserves it for the given time, and returns how long it takes until that is over.</summary>
    TimeSpan Reserve(TimeSpan time)
    {
        lock (_line)
        {
            var now = _clock.Elapsed;
            _lineFree = (_lineFree > now ? _lineFree : now) + time;
            return _lineFree - now;
        }
    }
}
