using System.Collections.Generic;
using System.IO;
using Engine;

namespace Packer;

/// <summary>Sounds are checked for being playable and then packed as they are.</summary>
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
