using System;
using System.Linq;
using KZ;

namespace Tests;

/// <summary>
/// A package in which all tables but <see cref="SDBulletin"/> are there without rows, and also one that the schema doesn't know.
/// </summary>
public sealed class BlankTables : IDisposable
{
    readonly TemporaryContent _content = new() { ["tables/bundle.txt"] = "tables" };

    public BlankTables()
    {
        var names = StaticDataHelper.Catalogue().Select(table => table.Name).Except(["SDTableList", "SDBulletin"]).Append("SDStranger");
        foreach (string name in names) _content[$"tables/{name}.txt"] = "{}".PadRight(2000);
        _content.Pack();
    }

    public string File => _content.Package;

    public void Dispose() => _content.Dispose();
}
