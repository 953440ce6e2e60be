/*
 * Packs the sample into a scratch folder, runs the engine on that package off screen, and writes a
 * bust, a whole figure and a head for each character prefab. The package must exist before
 * Game.Start, and figures load only after the frameworks are up.
 */
using System.IO;
using Drawing;
using Engine;
using KZ;
using Packer;
using Veltra.Framework;

// dotnet run --project sample/art/portraits: renders the three pictures of every figure again from its template.
const string Templates = "BundleResources/Character";
var sample = Path.GetFullPath(Path.Combine(Sources.Art, ".."));
var pictures = Path.Combine(Sources.Art, "BundleResources", "UI");
var scratch = Directory.CreateTempSubdirectory("portraits-").FullName;
var package = Path.Combine(scratch, "sample.pkg");

Pack.Run(new PackOptions(sample, package));
Modules.Add(typeof(ResourcesLoad).Assembly);
Game.Start(new() { Package = package, DataFolder = scratch, Scene = "", Display = Display.OffScreen });
VeltraFramework.Start();
KZAssetManager.getInstance.Init();
foreach (var file in Directory.GetFiles(Path.Combine(sample, "templates", Templates), "*.prefab"))
{
    var name = Path.GetFileNameWithoutExtension(file);
    using var sitting = new Sitting(ResourcesLoad.LoadInstantiate($"{Templates}/{name}.prefab")!);
    sitting.Take(name, 256, 256, sitting.Bust).Write(Path.Combine(pictures, "Dialogue"));
    sitting.Take(name, 360, 480, sitting.Whole).Write(Path.Combine(pictures, "Picture"));
    // Shrinks the props for good, so the head has to come last; the two pictures before it still
    // show them.
    sitting.HideProps();
    sitting.Take(name, 96, 96, sitting.Head).Write(Path.Combine(pictures, "Head"));
}
Game.End();
Directory.Delete(scratch, recursive: true);
