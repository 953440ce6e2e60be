/*
 * Looks up the keys 0 to 999 through SDUIList.GetElement, beside a plain dictionary. NewRows makes
 * the content for both: WriteTable writes it out as the table's text, and _plain keeps it in
 * memory.
 */
using System.Collections.Generic;
using System.Linq;
using System.Text.Json;
using Engine;
using KZ;

namespace Bench.tables;

public sealed class LookUpMeasures : MeasuredClient
{
    const int Rows = 1000;

    readonly Dictionary<int, SDUIList> _plain = NewRows();
    /// <summary>
    /// Takes up the ID from each lookup, so that the loops have a result and cannot be dropped as
    /// idle work.
    /// </summary>
    int _sum;

    public LookUpMeasures() : base(WriteTable) { }

    [Measure("1,000 table rows looked up, beside a plain dictionary", Peer = nameof(PlainDictionary), Target = 2, TargetBytes = 0)]
    public void GetElement()
    {
        for (var key = 0; key < Rows; key++) _sum += SDUIList.GetElement(key)!.ID;
    }

    public void PlainDictionary()
    {
        for (var key = 0; key < Rows; key++) _sum += _plain[key].ID;
    }

    static Dictionary<int, SDUIList> NewRows() => Enumerable.Range(0, Rows).ToDictionary(key => key, key => new SDUIList { ID = key });

    static string WriteTable(string source)
    {
        WholeFile.Write(source + "/tables/bundle.txt", "tables");
        WholeFile.Write(source + "/tables/SDUIList.txt", JsonSerializer.Serialize(NewRows()));
        return source;
    }
}
