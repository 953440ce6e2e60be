using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using Drawing;

// dotnet run --project sample/art/elements: repaints what stands by the way, or only the pictures whose names begin as given.
IEnumerable<Picture> pictures = [.. HarbourThings.All, .. RoadThings.All, .. ShrineThings.All];
foreach (var picture in pictures.Where(p => args.Length == 0 || args.Any(p.Name.StartsWith)))
{
    Console.WriteLine(picture.Name);
    picture.Write(Path.Combine(Sources.Art, "elements"));
}
