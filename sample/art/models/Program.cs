using System.IO;
using System.Linq;
using System.Runtime.CompilerServices;
using System.Text.Json.Nodes;
using System.Threading.Tasks;
using Modelling;

// dotnet run --project sample/art/models: writes the models and their templates again after a change here.
// The program in sample/art/portraits then renders their pictures.
var sample = Path.Combine(Here(), "..", "..");
var templates = Path.Combine(sample, "templates", "BundleResources");
var config = JsonNode.Parse(File.ReadAllText(Path.Combine(sample, "tables", "SDConfig.txt")))!;
var runningSpeed = int.Parse((string)config["SceneMoveSpeed"]!["ConfigValue"]!);

Figure[] cast =
[
    new Wren(runningSpeed), new Bram(), new Isa(), new Tolle(), new OldMoss(), new Soot(),
    new Toad(), new Wisp(), new Stalker(), new Snapper(), new Snuffer(lit: false), new Snuffer(lit: true),
];
Parallel.ForEach(cast, figure =>
{
    GltfFile.Write(Path.Combine(Here(), "cast", figure.Name + ".glb"), figure, [.. figure.Clips]);
    var model = $"models/cast/{figure.Name}";
    TemplateFile.Write(Path.Combine(templates, "Character", figure.Name + ".prefab"), figure, model);
    if (!figure.IsPet) StatusFile.Write(Path.Combine(templates, "Reel", "Status", figure.Name + ".prefab"), figure, model);
});

// The galleries show these two before any bundle is loaded, so they have built-in copies.
foreach (var figure in cast.Where(figure => figure is Wren or Toad))
{
    var clips = figure.Clips.Where(clip => clip.Name is "Common_Idle" or "Common_Move");
    GltfFile.Write(Path.Combine(Here(), "Resources", figure.Name + ".glb"), figure, [.. clips]);
}

static string Here([CallerFilePath] string file = "") => Path.GetDirectoryName(file)!;
