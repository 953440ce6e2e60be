using System.IO;
using Drawing;

// dotnet run --project sample/art/effects: paints the pictures again after a change here.
foreach (var picture in (Picture[])[.. Shapes.All, .. Markers.All]) picture.Write(Path.Combine(Sources.Art, "effects"));
