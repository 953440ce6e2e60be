using System;
using System.Collections.Generic;
using System.Linq;
using System.Threading.Tasks;

namespace Engine;

/// <summary>A loaded bank. Its events are known at once; its sounds are decoded on pool threads.</summary>
sealed class SoundBank
{
    public SoundBank(string name, BankFile file, SoundPackage package)
    {
        Name = name;
        File = file;
        foreach (var (soundName, sound) in file.Sounds)
            Sounds.Add(soundName, new(this, sound, Task.Run(() => Decode(package, sound.File.Text))));
    }

    public string Name { get; }
    public BankFile File { get; }
    public Dictionary<BankName, BankedSound> Sounds { get; } = [];

    /// <summary>The reference count: loads minus unloads.</summary>
    public int Loads { get; set; } = 1;

    public void WaitForSounds() => Task.WaitAll(Sounds.Values.Select(static s => s.File));

    /// <summary>Null, with one error in the log, when the file can't be played.</summary>
    SoundFile? Decode(SoundPackage package, string file)
    {
        try { return SoundFile.Read(package.Read(file)); }
        catch (Exception e)
        {
            Log.Error($"{package.Path}: bank {Name}: {file} can't be played: {e.Message}");
            return null;
        }
    }
}
