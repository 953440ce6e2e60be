using System.Threading.Tasks;

namespace Engine;

/// <summary>A sound of a loaded bank.</summary>
sealed record BankedSound(SoundBank Bank, BankSound Notes, Task<SoundFile?> File)
{
    /// <summary>A reader for one voice. A sound that is still being decoded starts as soon as it is ready.</summary>
    public SampleReader Play()
    {
        // A repeatable run blocks until the sound is decoded, so that it always starts in the same frame.
        var file = File.IsCompleted || Application.IsRepeatable ? File.Result : null;
        return file is not null ? file.Play(Notes.Loop) : new AwaitedReader(File, Notes.Loop);
    }
}
