using System.Collections.Generic;
using System.IO;
using Engine;

namespace Packer;

/// <summary>Movies are checked for being playable and then packed as they are, with the ending that the game looks for.</summary>
[Importer(Ending)]
sealed class MovieImporter : IImporter
{
    public const string Folder = "movies";

    const string Ending = ".avi", EndingInGame = ".mp4";

    public IEnumerable<PackAsset> Import(SourceFile file, Pack pack) =>
        [new(file, Path.ChangeExtension(file.Path, EndingInGame), typeof(VideoClip), Read(file.File))];

    /// <summary>Adds the streaming movies, which the game reads out of the package piece by piece.</summary>
    [PackStep]
    static void AddStreaming(Pack pack)
    {
        foreach (var file in pack.Source.Files(Folder))
        {
            try
            {
                if (Path.GetExtension(file) != Ending) throw new InvalidDataException($"only movies ({Ending}) belong here");
                pack.AddRawFile($"Movies{Path.ChangeExtension(file, EndingInGame)[$"{pack.Source.Root}/{Folder}".Length..]}", Read(file));
            }
            catch (InvalidDataException e)
            {
                pack.Errors.Add(file, 1, e.Message);
            }
        }
    }

    static byte[] Read(string file)
    {
        var bytes = File.ReadAllBytes(file);
        VideoClip.Check(bytes);
        return bytes;
    }
}
