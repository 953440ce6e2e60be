using System.Threading.Tasks;

namespace Engine;

/// <summary>A sound of a loaded bank.</summary>
sealed record BankedSound(SoundBank Bank, BankSound Notes, Task<SoundFile?> File)
{
    /// <summary>Its samples; those of one that is not decoded yet begin as soon as they are there.</summary>
    public SampleReader Play() =>
        (File.IsCompleted || Application.IsRepeatable) && File.Result is { } file ? file.Play(Notes.Loop) : new AwaitedReader(File, Notes.Loop);
}
