using System;

namespace Engine;

/// <summary>Reads a file from some frame to its end, or round and round.</summary>
sealed class FileReader(SoundFile file, bool loop, long frame) : SampleReader(file.Rate, file.Channels)
{
    public override int Read(Span<float> into)
    {
        var count = file.Read(frame, into);
        if (count == 0 && loop) count = file.Read(frame = 0, into);
        frame += count / Channels;
        return count;
    }
}
