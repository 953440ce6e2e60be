using System.IO;
using Drawing;

// dotnet run --project sample/art/lake: draws the pictures anew after a change here.
var folder = Path.Combine(Sources.Art, "lake");
foreach (var picture in (Picture[])[.. Heavens.All, .. Shore.All, SkyLantern.Picture]) picture.Write(folder);
foreach (var picture in Splash.All) picture.Write(Path.Combine(folder, "splash"));
