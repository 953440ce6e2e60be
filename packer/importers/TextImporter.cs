using System.Collections.Generic;
using System.IO;
using Engine;

namespace Packer;

/// <summary>Texts and plain bytes go into the package as they are.</summary>
[Importer(".txt", ".md", ".json", ".csv", ".xml", ".bytes")]
sealed class TextImporter : IImporter
{
    public IEnumerable<PackAsset> Import(SourceFile file, Pack pack) =>
        [new PackAsset(file, file.Path, typeof(TextAsset), File.ReadAllBytes(file.File))];
}
