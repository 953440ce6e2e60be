using System.Collections.Generic;
using System.IO;
using System.IO.Compression;
using System.Linq;
using System.Text.Json;
using Engine;
using KZ;
using Nimbo;
using OrbFS;

namespace Packer;

public sealed partial class Pack
{
    const string UpdateFolder = "update", PacksFolder = UpdateFolder + "/packs", ServedFolder = "service";

    /// <summary>The content update that goes with this package, and the other files that the service serves.</summary>
    ServiceFolder MakeUpdate(PackageFiles package)
    {
        var updated = Source.Files(UpdateFolder).Count > 0 ? MakeOverlaid() : null;
        var folder = new ServiceFolder([.. Replaceable(updated ?? package), .. ZipPacks()], [.. Replaceable(package)]);
        foreach (string file in Source.Files(ServedFolder))
        {
            var bytes = File.ReadAllBytes(file);
            if (!folder.TryAdd(Below(ServedFolder, file), bytes)) Errors.Add(file, 1, "the packer writes a file of this name itself");
            if (Path.GetExtension(file) == ".json") ReadJson(file);
        }
        Errors.ThrowIfAny();
        return folder;
    }

    /// <summary>The package as it would be with the update's files in place of the content's. Null, with errors, if that fails.</summary>
    PackageFiles? MakeOverlaid()
    {
        using var overlay = new Overlay(Source, UpdateFolder, kept: PackSettings.Folder);
        MergeTables(overlay);
        var pack = new Pack(overlay.Root) { Tables = Source.Files(UpdateFolder + "/tables") };
        PackageFiles? files = null;
        try
        {
            files = pack.Make();
        }
        catch (PackException e)
        {
            foreach (var (file, line, reason) in e.Errors) Errors.Add(overlay.Original(file), line, overlay.Original(reason));
        }
        foreach (var (file, line, reason) in pack.Warnings.All) Warnings.Add(overlay.Original(file), line, reason);
        // The game would silently ignore an update of such a file.
        var useless = pack.BuiltIn().Select(overlay.Original).Intersect(Source.Files(UpdateFolder));
        foreach (string file in useless.Concat(Source.Files($"{UpdateFolder}/{PackSettings.Folder}")))
            Errors.Add(file, 1, "this is built into the app package; no update can bring it");
        return files;
    }

    /// <summary>
    /// The source files of all assets and movies that the game reads only from the app package. A pictures.txt that covers any such
    /// picture is among them.
    /// </summary>
    IEnumerable<string> BuiltIn() => _assets.Where(asset => asset.Source.Bundles.Contains(SourceFile.PlayerBundle))
        .SelectMany(asset => (string[])[asset.Source.File, asset.Source.File + SideNotes.Ending, .. SharedNotes(asset)])
        .Concat(Source.Files(MovieImporter.Folder));

    IEnumerable<string> SharedNotes(PackAsset asset) =>
        asset.Type == typeof(Sprite) && Source.Nearest(PictureNotes.FileName, asset.Source.File) is { } notes ? [notes] : [];

    /// <summary>
    /// Merges the update's tables into the originals. They hold only changed and added rows, because a whole copy would hide every row
    /// that the original gets later.
    /// </summary>
    void MergeTables(Overlay overlay)
    {
        foreach (string file in Source.Files(UpdateFolder + "/tables"))
        {
            string name = Below(UpdateFolder, file), original = $"{Source.Root}/{name}";
            if (Path.GetFileName(file) == BundleRules.FileName || !File.Exists(original)) continue;
            var rows = new OrderedDictionary<string, string>();
            foreach (string layer in (string[])[original, file])
                foreach (var row in ReadJson(layer, JsonValueKind.Object)?.EnumerateObject() ?? Enumerable.Empty<JsonProperty>())
                    rows[row.Name] = row.ToString();
            overlay.Replace(name, $"{{\n{string.Join(",\n", rows.Values)}\n}}\n");
        }
    }

    /// <summary>The package's entries that a download can replace, under the bare file names by which the game looks for them.</summary>
    IEnumerable<UpdateFile> Replaceable(PackageFiles package)
    {
        foreach (var (entry, bytes) in package.Entries)
        {
            string name = Path.GetFileName(entry.Name);
            (string Alias, string Folder) place = entry.Name[..^name.Length] switch
            {
                BundleFolder when !name.Contains('.') || name == KZAssetBundleUtils.ASSET_MAP_FILE =>
                    ("AB", KZAssetBundleUtils.AB_PERSISTENT_PATH),
                StoreFolder => ("Scripts", OrbFSConst.ORBFS_DEVICE_PATH),
                Visible + SoundPackages.Folder => ("Sound", Settings.Get("sound.updates")),
                _ => default,
            };
            if (place.Alias != null) yield return new(place.Alias, place.Folder, name, bytes, entry.Hash);
        }
    }

    /// <summary>Each folder becomes a zip, which the client unpacks into a folder of the same name.</summary>
    IEnumerable<UpdateFile> ZipPacks()
    {
        foreach (var files in Source.Files(PacksFolder).GroupBy(file => Below(PacksFolder, file).Split('/')[0]))
        {
            if (File.Exists($"{Source.Root}/{PacksFolder}/{files.Key}"))
            {
                Errors.Add(files.Single(), 1, "only folders belong here");
                continue;
            }
            foreach (string file in files.Where(file => UpdatePlace.IsReserved(Below(PacksFolder, file))))
                Errors.Add(file, 1, "the game refuses this name: it is one of its own");
            var zip = new PackageFiles();
            foreach (string file in files) zip.Add(Below($"{PacksFolder}/{files.Key}", file), File.ReadAllBytes(file));
            var bytes = zip.Zip(CompressionLevel.Optimal).ToArray();
            if (NimboZipHandler.IsTooLarge(zip.List.Sum(static file => (long)file.Size), bytes.Length))
                Errors.Add($"{Source.Root}/{PacksFolder}/{files.Key}", 1, "the game refuses a zip that holds so much more than its own size");
            yield return new(files.Key, "_packs", files.Key + ".zip", bytes, OrbFSHash.GenerateEntryHash(bytes, 0), UpdateFile.Zip);
        }
    }

    /// <summary>Null, with an error, if the file isn't valid JSON or its root isn't of the given kind.</summary>
    internal JsonElement? ReadJson(string file, JsonValueKind? kind = null)
    {
        try
        {
            var content = JsonElement.Parse(File.ReadAllText(file));
            if (kind is null || content.ValueKind == kind) return content;
            Errors.Add(file, 1, $"expected a JSON {kind}, found {content.ValueKind}");
        }
        catch (JsonException e)
        {
            Errors.Add(file, (int)(e.LineNumber ?? 0) + 1, e.Message.Split(" LineNumber:")[0]);
        }
        return null;
    }

    string Below(string folder, string file) => file[$"{Source.Root}/{folder}/".Length..];
}
