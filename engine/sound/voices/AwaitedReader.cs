using System;
using System.Threading.Tasks;

namespace Engine;

/// <summary>Plays a file as soon as it is decoded; ends at once if decoding fails.</summary>
sealed class AwaitedReader(Task<SoundFile?> file, bool loop) : SampleReader(Mixer.Rate, 2)
{
    ResampledReader? _reader;

    public override int Read(Span<float> into)
    {
        if (!file.IsCompleted) return Late;
        if (file.Result is null) return 0;
        _reader ??= new(file.Result.Play(loop));
        return _reader.Read(into);
    }
}
