using System;
using Engine;
using KZ;
using Veltra.Framework;

namespace Tests;

static class TestTables
{
    /// <summary>Starts what a look-up of a row needs in a running game: the framework, the asset manager and the table manager.</summary>
    public static StaticDataManager Start()
    {
        VeltraFramework.Start();
        KZAssetManager.getInstance.Init();
        return new SceneObject("Tables").Add<StaticDataManager>();
    }

    /// <summary>
    /// The text of a table. Each line is a key, a colon and the cells; one that begins with a space continues the line above. Apostrophes
    /// stand for quotation marks.
    /// </summary>
    public static string Json(string lines)
    {
        var rows = Array.ConvertAll(lines.Replace("\n ", " ").Split('\n'), line =>
        {
            var parts = line.Split(':', 2);
            return $"'{parts[0]}': {{ 'ID': '{parts[0]}', {parts[1]} }}";
        });
        return $"{{ {string.Join(',', rows)} }}".Replace('\'', '"');
    }
}
