using System.IO;
using System.Runtime.CompilerServices;
using Modelling;

// dotnet run --project sample/art/models: writes the models anew after a change here.
var folder = Path.Combine(Here(), "Resources");
GltfFile.Write(Path.Combine(folder, "Hero.glb"), new Hero());
GltfFile.Write(Path.Combine(folder, "Monster.glb"), new Monster());

static string Here([CallerFilePath] string file = "") => Path.GetDirectoryName(file)!;
