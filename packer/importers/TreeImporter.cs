using System.Collections.Generic;
using System.IO;

namespace Packer;

/// <summary>Templates, scenes and settings assets, which all share one notation.</summary>
[Importer(".prefab", ".scene", ".asset", ".mat", ".anim")]
sealed class TreeImporter : IImporter
{
    public IEnumerable<PackAsset> Import(SourceFile file, Pack pack) =>
        [new PackAsset(file, file.Path, File.ReadAllText(file.File))];
}
