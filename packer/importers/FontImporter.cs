/*
 * Opens each font with SkiaSharp only to see that it can be read, then packs the file's bytes
 * unchanged; anything else ends in an exception.
 */
using System.Collections.Generic;
using System.IO;
using Engine;
using SkiaSharp;

namespace Packer;

/// <summary>Fonts go into the package as they are.</summary>
[Importer(".ttf", ".otf", ".ttc")]
sealed class FontImporter : IImporter
{
    public IEnumerable<PackAsset> Import(SourceFile file, Pack pack)
    {
        using var typeface = SKTypeface.FromFile(file.File) ?? throw new InvalidDataException("expected a font");
        return [new(file, file.Path, typeof(Font), File.ReadAllBytes(file.File))];
    }
}
