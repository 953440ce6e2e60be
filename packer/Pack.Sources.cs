/*
 * Turns the content folders into assets and the scripts folder into script entries. ImportFiles
 * first gives each file its asset path and bundles, one after the other, and then runs the
 * importers in parallel, chosen by the file's ending. ReadScripts works apart from that and passes
 * the bytes on unconverted. Expected problems with a file go to Errors instead of ending the run,
 * so one run can report several.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Reflection;
using Engine;
using Scripting;

namespace Packer;

public sealed partial class Pack
{
    const string SceneEnding = ".scene";

    /// <summary>The content folders whose files become assets, and the asset path that each maps to.</summary>
    static readonly (string Folder, string Path)[] s_places =
    [
        ("templates", "Assets/ProjectRes/"),
        ("art", "Assets/ProjectRes/"),
        ("sounds", "Assets/ProjectRes/"),
        ("tables", "Assets/ProjectRes/json/"),
        ("scenes", "Assets/Scenes/"),
        ("Resources", "Assets/Resources/"),
    ];

    /// <summary>Endings that are skipped without an error: the buffers of models, and programs that generate content.</summary>
    static readonly string[] s_silent = [".bin", ".cs", ".csproj"];

    void ImportFiles()
    {
        var importers = FindImporters();
        var rules = new BundleRules(Source, Errors);
        // ToArray finishes the describing here, so the bundle rules are asked from one thread
        // only.
        var files = s_places.SelectMany(place => Source.Files(place.Folder)
                .Where(IsContent)
                .Select(file => Describe(file, place.Path + Below(place.Folder, file), rules)))
            .ToArray();
        // AsOrdered keeps the order of the files, whichever import ends first.
        _assets.AddRange(files.AsParallel().AsOrdered().SelectMany(file => Import(file, importers)));
    }

    /// <summary>
    /// The check for unread folders uses this too, so a folder that holds nothing but skipped files
    /// draws no warning.
    /// </summary>
    static bool IsContent(string file) =>
        Path.GetFileName(file) is not (BundleRules.FileName or PictureNotes.FileName) && !SideNotes.Is(file) &&
        !s_silent.Contains(Path.GetExtension(file));

    SourceFile Describe(string file, string path, BundleRules rules)
    {
        // A path that InGame changes goes into the player bundle alone, without asking the rules.
        if (SourceFile.InGame(path) != path) return new(file, path, [SourceFile.PlayerBundle]);
        var bundles = rules.For(file);
        // A scene that no rule names falls back to the player bundle. Any other such file is an
        // error, but is still returned with no bundles, so its import can report more.
        if (bundles.Count == 0 && file.EndsWith(SceneEnding, StringComparison.Ordinal)) bundles = [SourceFile.PlayerBundle];
        if (bundles.Count == 0) Errors.Add(file, 1, $"no {BundleRules.FileName} in its folder or above names a bundle for it");
        return new(file, path, bundles);
    }

    /// <summary>
    /// Runs on several threads at once, and files with the same ending share one importer object.
    /// </summary>
    IEnumerable<PackAsset> Import(SourceFile file, Dictionary<string, IImporter> importers)
    {
        if (!importers.TryGetValue(Path.GetExtension(file.File), out var importer))
        {
            Errors.Add(file.File, 1, $"nothing imports files that end in \"{Path.GetExtension(file.File)}\"");
            return [];
        }
        try
        {
            // ToArray runs a lazy importer to its end inside the try. Without it, its exceptions
            // would arise later, past the catch.
            return importer.Import(file, this).ToArray();
        }
        catch (Exception e) when (e is IOException or InvalidDataException or FormatException)
        {
            Errors.Add(file.File, 1, e.Message);
            return [];
        }
    }

    static Dictionary<string, IImporter> FindImporters()
    {
        // Case is ignored, so ".PNG" finds the importer for ".png".
        var found = new Dictionary<string, IImporter>(StringComparer.OrdinalIgnoreCase);
        foreach (var type in Modules.All.SelectMany(module => module.GetTypes()))
        {
            if (type.GetCustomAttribute<ImporterAttribute>() is not { } mark) continue;
            var importer = (IImporter)Activator.CreateInstance(type, nonPublic: true)!;
            // Add throws when two importers claim the same ending, rather than letting the order
            // of types decide.
            foreach (string ending in mark.Endings) found.Add(ending, importer);
        }
        return found;
    }

    void ReadScripts()
    {
        foreach (string file in Source.Files("scripts"))
        {
            string ending = Path.GetExtension(file);
            if (ending is not (".lua" or ".pb"))
            {
                Errors.Add(file, 1, "only scripts (.lua) and their message types (.pb) belong here");
                continue;
            }
            var bytes = File.ReadAllBytes(file);
            // The pattern matches only when FindError returns something, so null means no error. A
            // faulty script is still added after its error is noted.
            if (ending == ".lua" && LuaSyntax.FindError(bytes) is var (line, reason)) Errors.Add(file, line, reason);
            AddScript(Below("scripts", file), bytes);
        }
    }
}
