using System.IO;
using Drawing;

// dotnet run --project sample/art/looks: paints what the shaders of the picture effects read. The shaders lie in Resources/Looks.
foreach (var picture in (Picture[])[.. Clouds.All, .. Tables.All, GhostShip.Picture]) picture.WritePng(Path.Combine(Sources.Art, "Resources/Looks"));
