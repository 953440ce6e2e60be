using System;
using System.IO;
using GNBehaviorTree;
using ProtoBuf.Meta;

namespace GN;

/// <summary>
/// Reads the asset map and behaviour trees. A message ends where its stream ends; a malformed one throws, and no partial record is
/// returned.
/// </summary>
public sealed class MySerializer
{
    static readonly Type[] knownTypes =
        [typeof(PBABMap), typeof(PBABNode), typeof(PBBTAction), typeof(PBBTActionParam), typeof(PBBTNode)];

    /// <summary>The number of a record type, -1 for any other.</summary>
    public int GetKey(Type type) => Array.IndexOf(knownTypes, type);

    /// <summary>Merges into <paramref name="value"/> when one is given. Null for an unknown key.</summary>
    public object? Deserialize(int key, object? value, Stream source) =>
        key >= 0 && key < knownTypes.Length ? RuntimeTypeModel.Default.Deserialize(source, value, knownTypes[key]) : null;

    public T Deserialize<T>(Stream source) where T : ProtoBuf.Extensible =>
        (T?)Deserialize(GetKey(typeof(T)), null, source)
        ?? throw new InvalidOperationException($"{typeof(T)} is no record that this reader knows");
}
