using System.Collections.Generic;
using System.Linq;
using Engine;

namespace Tests.packer.notation;

/// <summary>
/// Describes a packed tree as text, with one line for each object or settings record: "2 Lamp in 1 off: Transform, Keeper{door=@3}"
/// is object 2, a child of object 1, inactive, whose Keeper refers to object 3.
/// </summary>
static class DraftText
{
    public static string Of(DraftTree tree) =>
        string.Join('\n', tree.Objects.Select((o, i) => $"{i} {Of(o)}").Concat(tree.Records.Select(Of)));

    static string Of(DraftObject o)
    {
        var placed = o.Name + Unless(o.Parent, -1, " in ") + Unless(o.Layer, 0, " layer ") + Unless(o.Tag, "", " tag ");
        return $"{placed}{(o.Active ? "" : " off")}: {List(o.Components)}";
    }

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
