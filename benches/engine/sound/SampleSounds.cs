using System.IO;

namespace Bench.engine.sound;

/// <summary>Sounds of the sample game.</summary>
static class SampleSounds
{
    public static byte[] Music { get; } = File.ReadAllBytes(Path.Combine(SampleFolder.Path, "soundbanks/Lake/shore.ogg"));
}
