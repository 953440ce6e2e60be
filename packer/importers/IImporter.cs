using System.Collections.Generic;

namespace Packer;

/// <summary>Makes assets of a file. One instance imports all files with its endings, on several threads.</summary>
public interface IImporter
{
    /// <summary>What is wrong with the file goes to <see cref="Pack.Errors"/>.</summary>
    IEnumerable<PackAsset> Import(SourceFile file, Pack pack);
}
