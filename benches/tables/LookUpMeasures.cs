using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Text.Json;
using Engine;
using KZ;
using Packer;
using Veltra.Framework;

namespace Bench.tables;

public sealed class LookUpMeasures : IDisposable
{
    const int Rows = 1000;

    readonly string _folder = Directory.CreateTempSubdirectory("bench-").FullName;
    readonly Dictionary<int, SDUIList> _plain = Enumerable.Range(0, Rows).ToDictionary(key => key, key => new SDUIList { ID = key });
    int _sum;

    public LookUpMeasures()
    {
        string source = Path.Combine(_folder, "source"), package = Path.Combine(_folder, "tables.pkg");
        string tables = Directory.CreateDirectory(Path.Combine(source, "tables")).FullName;
        File.WriteAllText(Path.Combine(tables, "bundle.txt"), "tables");
        File.WriteAllText(Path.Combine(tables, "SDUIList.txt"), JsonSerializer.Serialize(_plain));
        Pack.Run(new PackOptions(source, package));
        Game.Start(new() { DataFolder = _folder, Package = package });
        Log.Filter = LogKind.Error;
        VeltraFramework.Start();
        KZAssetManager.getInstance.Init();
        new SceneObject("Tables").Add<StaticDataManager>();
    }

    [Measure("1,000 table rows looked up, beside a plain dictionary", Peer = nameof(PlainDictionary), Target = 2, TargetBytes = 0)]
    public void GetElement()
    {
        for (var key = 0; key < Rows; key++) _sum += SDUIList.GetElement(key)!.ID;
    }

    public void PlainDictionary()
    {
        for (var key = 0; key < Rows; key++) _sum += _plain[key].ID;
    }

    public void Dispose()
    {
        Game.End();
        Directory.Delete(_folder, true);
    }
}
