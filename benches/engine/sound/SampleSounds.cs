using System;
using System.IO;

namespace Bench.engine.sound;

/// <summary>Sounds of the sample game.</summary>
static class SampleSounds
{
    public static byte[] Music { get; } = File.ReadAllBytes(Find("sample/soundbanks/Lake/shore.ogg"));

    static string Find(string file)
    {
        var folder = AppContext.BaseDirectory;
        while (!File.Exists(Path.Combine(folder, file))) folder = Path.GetDirectoryName(folder) ?? throw new FileNotFoundException(file);
        return Path.Combine(folder, file);
    }
}
