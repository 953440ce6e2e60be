/*
 * Lays the nodes out depth first, and only when all of them have an index turns the links in
 * components and records into DraftInner values, because a link may lead to a node that comes
 * later.
 */
using System.Collections.Generic;
using System.Linq;
using Engine;

namespace Packer;

/// <summary>Flattens a finished tree into a list and replaces the links in its values by the objects' indices.</summary>
sealed class DraftNumbers
{
    readonly Dictionary<Node, int> _numbers = [];
    readonly DraftTree _tree = new();

    public static DraftTree Give(IEnumerable<Node> roots, IEnumerable<DraftRecord> records)
    {
        var numbers = new DraftNumbers();
        foreach (var root in roots) numbers.Add(root, -1);
        numbers._tree.Records.AddRange(records);
        foreach (var record in numbers._tree.Objects.SelectMany(o => o.Components).Concat(numbers._tree.Records)) numbers.Settle(record);
        return numbers._tree;
    }

    void Add(Node node, int parent)
    {
        // Taken before the children are added, so a parent's index is lower than theirs: a root at
        // 0 has its first child at 1.
        var number = _tree.Objects.Count;
        _numbers.Add(node, number);
        node.Draft.Parent = parent;
        _tree.Objects.Add(node.Draft);
        foreach (var child in node.Children) Add(child, number);
    }

    /// <summary>
    /// Changes lists and records in place, however deep they are nested; a link without a node
    /// becomes null.
    /// </summary>
    object? Settle(object? value)
    {
        switch (value)
        {
            case Link link: return link.Node is { } node ? new DraftInner(_numbers[node], link.Component) : null;
            case DraftList list:
                for (var i = 0; i < list.Count; i++) list[i] = Settle(list[i]);
                break;
            case DraftRecord record:
                foreach (var name in record.Values.Keys.ToArray()) record.Values[name] = Settle(record.Values[name]);
                break;
        }
        return value;
    }
}
