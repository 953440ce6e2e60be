using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using Drawing;

// dotnet run --project sample/art/places: paints the pictures again after a change here, or only those whose names begin as given.
IEnumerable<Picture> pictures = [.. Harbour.All, .. Marsh.All, .. Shrine.All, .. Storm.All];
foreach (var picture in pictures.Where(p => args.Length == 0 || args.Any(p.Name.StartsWith)))
{
    Console.WriteLine(picture.Name);
    picture.Write(Path.Combine(Sources.Art, "places"));
}
foreach (var map in LightMaps.All) map.WritePng(Path.Combine(Sources.Art, "Resources", "Lightmaps"));
foreach (var map in LightMaps.Crate) map.WritePng(Path.Combine(Sources.Art, "hours"));
