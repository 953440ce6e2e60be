using System.Collections.Generic;
using System.IO;
using System.Text;
using Engine;

namespace Packer;

/// <summary>Shaders go into the package as text; the game's graphics device compiles them.</summary>
[Importer(".shader")]
sealed class ShaderImporter : IImporter
{
    public IEnumerable<PackAsset> Import(SourceFile file, Pack pack)
    {
        string text = File.ReadAllText(file.File);
        try { ShaderSource.Read(text); }
        catch (ShaderException e) { pack.Errors.Add(file.File, e.Line, e.Message); }
        return [new(file, file.Path, typeof(Shader), Encoding.UTF8.GetBytes(text))];
    }
}
