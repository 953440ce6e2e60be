using System.IO;
using System.Runtime.CompilerServices;
using Drawing;

// dotnet run --project sample/art/ui: draws the pictures anew after a change here.
var folder = Path.Combine(Here(), "Resources");
Directory.CreateDirectory(folder);
foreach (var picture in (Picture[])[.. Surfaces.All, .. Controls.All, .. Items.All]) picture.Write(folder);

static string Here([CallerFilePath] string file = "") => Path.GetDirectoryName(file)!;
