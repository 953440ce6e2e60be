using System.Linq;
using System.Text.Json;
using Engine;
using KZ;

namespace Bench.chapter;

public sealed class DropMeasures(int rows) : MeasuredClient(source => WriteTable(source, rows))
{
    const int RowsOfPack = 5;

    [Measure("a drop from three packs of a table with 5,000 rows, beside 50", Size = 5000, PeerSize = 50, Target = 2)]
    public void RandomDropPackList() => KZLevelTriggerHelper.RandomDropPackList("Pack1,Pack4,Pack9");

    static string WriteTable(string source, int rows)
    {
        var table = Enumerable.Range(0, rows)
            .ToDictionary(key => key, key => new SDDropPack { SN = key, DropPackID = $"Pack{key / RowsOfPack}", Weight = 10 });
        WholeFile.Write(source + "/tables/bundle.txt", "tables");
        WholeFile.Write(source + "/tables/SDDropPack.txt", JsonSerializer.Serialize(table));
        return source;
    }
}
