using System;

namespace Engine;

/// <summary>Reads a file from a given frame to its end, or in a loop.</summary>
sealed class FileReader(SoundFile file, bool loop, long frame) : SampleReader(file.Rate, file.Channels)
{
    public override int Read(Span<float> into)
    {
        var count = file.Read(frame, into);
        if (count == 0 && loop)
        {
            frame = 0;
            count = file.Read(frame, into);
        }
        frame += count / Channels;
        return count;
    }
}
