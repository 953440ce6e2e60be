using System.Collections.Generic;
using System.Linq;
using static Drawing.Brush;

namespace Drawing;

/// <summary>A white picture, to be tinted where it is shown, for each outline in icons.json: "exit-door" becomes "IconExitDoor".</summary>
static class Icons
{
    const int Size = 80, Field = 512;

    public static IEnumerable<Picture> All => Sources.Read("icons.json").Select(icon => new Picture(Name(icon.Key), Size, Size, 0, canvas =>
    {
        canvas.Scale((float)Size / Field);
        canvas.DrawPath(Path((string)icon.Value!), Fill("#FFFFFF"));
    }));

    static string Name(string key) => "Icon" + string.Concat(key.Split('-').Select(word => char.ToUpperInvariant(word[0]) + word[1..]));
}
