using System;
using System.Collections.Generic;
using System.Linq;
using System.Threading.Tasks;

namespace Engine;

/// <summary>A loaded bank. What its events do is known at once; its sounds are decoded by other threads.</summary>
sealed class SoundBank
{
    public SoundBank(string name, BankFile file, SoundPackage package)
    {
        (Name, File) = (name, file);
        Sounds = file.Sounds.ToDictionary(static s => s.Key, s => new BankedSound(this, s.Value, Task.Run(() => Decode(package, s.Value.File.Text))));
    }

    public string Name { get; }
    public BankFile File { get; }
    public Dictionary<BankName, BankedSound> Sounds { get; }

    /// <summary>How often it was loaded more than unloaded.</summary>
    public int Loads { get; set; } = 1;

    public void WaitForSounds() => Task.WaitAll(Sounds.Values.Select(static s => s.File));

    /// <summary>None when it can't be played, which is told here once.</summary>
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
