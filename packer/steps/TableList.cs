/*
 * Builds a JSON object with one row for each table of the schema and adds it to the pack as a text
 * asset. It does nothing when the content has no tables, and it refuses a file that already has
 * the generated one's name.
 */
using System.IO;
using System.Linq;
using System.Text.Json;
using Engine;
using KZ;

namespace Packer;

/// <summary>Generates the table that tells the game how all other tables are keyed, from the schema, into the tables' bundle.</summary>
static class TableList
{
    [PackStep]
    static void Add(Pack pack)
    {
        if (pack.Source.Files("tables").Count == 0) return;
        string name = SDTableList.ConfigName() + ".txt";
        string file = $"{pack.Source.Root}/tables/{name}";
        if (File.Exists(file))
        {
            pack.Errors.Add(file, 1, "the table list is made from the schema; delete this file");
            return;
        }
        // No file exists at this path; it only tells where the search for the bundle list starts.
        var source = new SourceFile(file, StaticDataManager.Folder + name, new BundleRules(pack.Source, pack.Errors).For(file));
        if (source.Bundles.Count == 0)
            pack.Errors.Add($"{pack.Source.Root}/tables", 1, $"no {BundleRules.FileName} names a bundle for the table list");
        // Rows are keyed by table name, so a name that occurs twice would throw.
        var rows = StaticDataHelper.Catalogue().ToDictionary(
            table => table.Name,
            table => new { TableName = table.Name, IdType = table.IntKeys ? 0 : 1, IsInitLoad = 0 });
        pack.Add(new(source, source.Path, typeof(TextAsset), JsonSerializer.SerializeToUtf8Bytes(rows)));
    }
}
