using System;
using System.Linq;
using System.Text;
using Engine;
using KZ;
using Xunit;

namespace Tests;

/// <summary>Base of the tests that write a table's text into its blank asset and then look rows up as the game does.</summary>
public abstract class TableGame : IClassFixture<BlankTables>, IDisposable
{
    protected TableGame(BlankTables package)
    {
        Game = new(o => o with { Package = package.File });
        Manager = TestTables.Start();
    }

    protected TestGame Game { get; }
    protected StaticDataManager Manager { get; }

    protected string[] Logged(LogKind kind) => [.. Game.Log.Where(line => line.Kind == kind).Select(line => line.Text)];

    /// <summary>Apostrophes stand for quotation marks.</summary>
    protected static void Write(string table, string json)
    {
        var bytes = ((TextAsset)ResourcesLoad.LoadObject($"Assets/ProjectRes/json/{table}.txt")!).Bytes;
        Array.Fill(bytes, (byte)' ');
        Encoding.UTF8.GetBytes(json.Replace('\'', '"'), bytes);
    }

    public void Dispose() => Game.Dispose();
}
