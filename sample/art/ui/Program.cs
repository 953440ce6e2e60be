using System.IO;
using Drawing;

// dotnet run --project sample/art/ui: draws the pictures anew after a change here.
var folder = Path.Combine(Sources.Art, "ui", "Resources");
foreach (var picture in (Picture[])[.. Surfaces.All, .. Controls.All, .. Items.All, .. Icons.All]) picture.Write(folder);
