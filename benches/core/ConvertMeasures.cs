/*
 * Times ConvertHelper.AToI on eight number strings against a plain double.Parse with a cast; both
 * add to Sum, so the converted values are used.
 */
using KZ;

namespace Bench.core;

public sealed class ConvertMeasures
{
    readonly string[] _cells = ["0", "-1", "35", "1200", "10001", "300102", "7", "20010003"];

    public long Sum { get; private set; }

    [Measure("AToI of 8 whole numbers held as text", Peer = nameof(Parse), Target = 0.33, TargetBytes = 0)]
    public void Convert()
    {
        foreach (object cell in _cells) Sum += ConvertHelper.AToI(cell);
    }

    public void Parse()
    {
        foreach (string cell in _cells) Sum += (int)double.Parse(cell);
    }
}
