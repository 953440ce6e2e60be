/*
 * Yields two assets under one path, told apart by their types: the texture, and a sprite that
 * refers to it by that path and type.
 */
using System.Collections.Generic;
using System.IO;
using Engine;

namespace Packer;

/// <summary>A picture becomes a texture, and under the same path a sprite that shows all of it.</summary>
[Importer(".png", ".jpg", ".jpeg")]
sealed class PictureImporter : IImporter
{
    /// <summary>
    /// An iterator: nothing is read or reported until the caller enumerates the result.
    /// </summary>
    public IEnumerable<PackAsset> Import(SourceFile file, Pack pack)
    {
        var notes = PictureNotes.Of(file.File, pack);
        var bytes = File.ReadAllBytes(file.File);
        // The sprite's rect needs the size in pixels: a picture of 64 by 32 gets 0, 0, 64, 32.
        var (width, height) = PackedPicture.SizeOf(bytes);
        yield return new(file, file.Path, typeof(Texture2D), PackedPicture.Write(bytes, notes.wrap, notes.filter, notes.mipMaps));
        yield return new(file, file.Path, new DraftRecord(typeof(Sprite))
        {
            Values =
            {
                ["texture"] = new AssetReference(file.Path, typeof(Texture2D)),
                ["rect"] = new Rect(0, 0, width, height),
                ["pivot"] = notes.pivot,
                ["border"] = notes.border,
                ["pixelsPerUnit"] = notes.pixelsPerUnit,
            },
        });
    }
}
