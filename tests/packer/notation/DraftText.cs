using System.Collections.Generic;
using System.Linq;
using Engine;

namespace Tests.packer.notation;

/// <summary>Writes a draft down, an object or settings record a line, so that a test can hold it against a text.</summary>
static class DraftText
{
    public static string Of(DraftTree tree) => string.Join('\n',
        tree.Objects.Select((o, i) => $"{i} {o.Name}{Unless(o.Parent, -1, " in ")}{Unless(o.Layer, 0, " layer ")}{Unless(o.Tag, "", " tag ")}{(o.Active ? "" : " off")}: {List(o.Components)}")
            .Concat(tree.Records.Select(Of)));

    static string Of(object? value) => value switch
    {
        null => "none",
        DraftInner inner => $"@{inner.Object}{Unless(inner.Component, -1, ".")}",
        AssetReference asset => $"{asset.Path}({asset.Type.Name})",
        DraftRecord { Values.Count: 0 } record => record.Type.Name,
        DraftRecord record => $"{record.Type.Name}{{{string.Join(" ", record.Values.Select(v => $"{v.Key}={Of(v.Value)}"))}}}",
        DraftList list => $"[{List(list)}]",
        Curve curve => $"{curve.Before}{string.Concat(curve.Keys)}{curve.After}",
        _ => value.ToString()!,
    };

    static string List(IEnumerable<object?> values) => string.Join(", ", values.Select(Of));

    static string Unless<T>(T value, T usual, string lead) => Equals(value, usual) ? "" : lead + value;
}
