using System;
using System.Linq;
using KZ;

namespace Tests;

/// <summary>A package with a table without rows for every table but <see cref="SDBulletin"/>, and one for a table that the schema doesn't know.</summary>
public sealed class BlankTables : IDisposable
{
    readonly TemporaryContent _content = new() { ["tables/bundle.txt"] = "tables" };

    public BlankTables()
    {
        foreach (string name in StaticDataHelper.Catalogue().Select(table => table.Name).Except(["SDTableList", "SDBulletin"]).Append("SDStranger"))
            _content[$"tables/{name}.txt"] = "{}".PadRight(2000);
        _content.Pack();
    }

    public string File => _content.Package;

    public void Dispose() => _content.Dispose();
}
