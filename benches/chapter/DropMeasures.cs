/*
 * Measures two random draws from design tables at 5,000 and at 50 rows; the larger may take at
 * most twice the time. The row count reaches the constructor as the measure's size, and WriteTable
 * writes the tables as JSON for the base class to pack before the game starts.
 */
using System;
using System.Linq;
using System.Text.Json;
using Engine;
using KZ;

namespace Bench.chapter;

public sealed class DropMeasures(int rows) : MeasuredClient(source => WriteTable(source, rows))
{
    const int RowsOfPack = 5;

    /// <summary>
    /// Pack9 is the last pack of the small table: 50 rows make Pack0 to Pack9.
    /// </summary>
    readonly SDLevelTrade _trade = new() { ShowNum = 3, cargoPackID1 = "Pack1", cargoPackID2 = "Pack4", cargoPackID3 = "Pack9" };

    [Measure("a drop from three packs of a table with 5,000 rows, beside 50", Size = 5000, PeerSize = 50, Target = 2)]
    public void RandomDropPackList() => KZLevelTriggerHelper.RandomDropPackList("Pack1,Pack4,Pack9");

    [Measure("an offer from three packs of a table with 5,000 rows, beside 50", Size = 5000, PeerSize = 50, Target = 2)]
    public void DrawOffer() => KZLevelTrade.DrawOffer(_trade);

    static string WriteTable(string source, int rows)
    {
        WholeFile.Write(source + "/tables/bundle.txt", "tables");
        Write(static (key, pack) => new SDDropPack { SN = key, DropPackID = pack, Weight = 10 });
        Write(static (key, pack) => new SDLevelCargoPack { SN = key, CargoPackID = pack, Weight = 10 });
        return source;

        void Write<T>(Func<int, string, T> row)
        {
            // Keys 0 to 4 go to Pack0, 45 to 49 to Pack9. Packs have five rows at either size, so
            // only the rest of the table grows.
            var table = Enumerable.Range(0, rows).ToDictionary(static key => key, key => row(key, $"Pack{key / RowsOfPack}"));
            WholeFile.Write($"{source}/tables/{typeof(T).Name}.txt", JsonSerializer.Serialize(table));
        }
    }
}
