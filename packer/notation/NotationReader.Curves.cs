using System;
using System.Collections.Generic;
using System.Linq;
using System.Xml.Linq;
using Engine;

namespace Packer;

sealed partial class NotationReader
{
    Curve ReadCurve(XElement element)
    {
        var read = new List<CurveKey>();
        foreach (var key in PartsOf(element, "key", "before", "after")) Try(key, () => read.Add(ReadKey(key)));
        CurveKey[] keys = [.. read.OrderBy(key => key.time)];
        for (var i = 0; i < keys.Length; i++)
        {
            if (float.IsNaN(keys[i].inTangent)) keys[i].inTangent = SmoothSlope(keys, i);
            if (float.IsNaN(keys[i].outTangent)) keys[i].outTangent = SmoothSlope(keys, i);
        }
        return new Curve(keys) { Before = Mode("before"), After = Mode("after") };

        WrapMode Mode(string name) =>
            element.Attribute(name) is { } mode ? (WrapMode)ValueText.Read(mode.Value, typeof(WrapMode), []) : default;
    }

    /// <summary>A tangent that isn't written is NaN for now; it is computed once all keys are known.</summary>
    CurveKey ReadKey(XElement key)
    {
        Leaf(key, "t", "v", "in", "out");
        return new(Place("t"), Place("v"), Tangent("in"), Tangent("out"));

        float Place(string name) => ValueText.Number(key.Attribute(name)?.Value ?? throw new FormatException($"<key> needs {name}"));
        float Tangent(string name) => key.Attribute(name)?.Value switch
        {
            null => float.NaN,
            "inf" => float.PositiveInfinity,
            var text => ValueText.Number(text),
        };
    }

    /// <summary>As steep as the line between its neighbours. Keys at the same time are a jump, over which nothing is smoothed.</summary>
    static float SmoothSlope(CurveKey[] keys, int i)
    {
        var from = i > 0 && keys[i - 1].time < keys[i].time ? keys[i - 1] : keys[i];
        var to = i < keys.Length - 1 && keys[i + 1].time > keys[i].time ? keys[i + 1] : keys[i];
        return from.time < to.time ? (to.value - from.value) / (to.time - from.time) : 0;
    }
}
