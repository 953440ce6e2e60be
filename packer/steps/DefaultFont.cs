using System.IO;
using System.Linq;
using Engine;

namespace Packer;

/// <summary>Adds the default font to every package, so that none has to be installed, and its licence, which must go with it.</summary>
static class DefaultFont
{
    const string Face = "/usr/share/fonts/truetype/wqy/wqy-microhei.ttc";

    static readonly string[] s_licence = ["/usr/share/doc/fonts-wqy-microhei/copyright", "/usr/share/common-licenses/Apache-2.0"];

    [PackStep]
    static void Add(Pack pack)
    {
        if (s_licence.Prepend(Face).FirstOrDefault(file => !File.Exists(file)) is { } missing)
        {
            pack.Errors.Add(missing, 1, "missing; it comes with the package that packer/debian.txt names");
            return;
        }
        var font = Built("Default.ttc", Face);
        var licence = Built("Licence.txt", s_licence[0]);
        pack.Add(new(font, font.Path, typeof(Font), File.ReadAllBytes(Face)));
        pack.Add(new(licence, licence.Path, typeof(TextAsset), [.. s_licence.SelectMany(File.ReadAllBytes)]));
    }

    static SourceFile Built(string name, string file) => new(file, "Assets/Resources/Fonts/" + name, [SourceFile.PlayerBundle]);
}
