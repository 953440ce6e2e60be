using System.Collections.Generic;
using System.IO;
using Engine;

namespace Packer;

/// <summary>Sounds go into the package as they are, once it is clear that they can be played.</summary>
[Importer(".wav", ".ogg")]
sealed class SoundImporter : IImporter
{
    public IEnumerable<PackAsset> Import(SourceFile file, Pack pack)
    {
        var bytes = File.ReadAllBytes(file.File);
        AudioClip.Check(bytes);
        yield return new(file, file.Path, typeof(AudioClip), bytes);
    }
}
