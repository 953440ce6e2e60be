using System.Text;
using Engine;

namespace Tests.engine.templates;

/// <summary>Helpers that write templates in code, pack them, and load them as the game does.</summary>
static class Packed
{
    public static DraftRecord Record<T>(params (string Name, object? Value)[] values)
    {
        var record = new DraftRecord(typeof(T));
        foreach (var (name, value) in values) record.Values.Add(name, value);
        return record;
    }

    public static DraftTree Tree(params DraftObject[] objects)
    {
        var tree = new DraftTree();
        tree.Objects.AddRange(objects);
        return tree;
    }

    public static DraftObject Object(string name, int parent, params DraftRecord[] components)
    {
        var o = new DraftObject { Name = name, Parent = parent };
        o.Components.AddRange([Record<Transform>(), .. components]);
        return o;
    }

    public static DraftList List(params object?[] items)
    {
        var list = new DraftList();
        list.AddRange(items);
        return list;
    }

    public static byte[] Bytes(DraftTree tree) => TreeWriter.Write(tree).Bytes;

    public static SceneObject Template(DraftTree tree, params EngineObject?[] references) => Template(Bytes(tree), references);

    public static SceneObject Template(byte[] bytes, params EngineObject?[] references)
    {
        var template = new SceneObject(new Transform()) { State = EngineObject.Life.Awaited };
        ((IPackedAsset)template).Load(new("Test.prefab", bytes, references));
        return template;
    }

    /// <summary>Replaces a class name in packed bytes, as if the class had changed since. Both names must have the same length.</summary>
    public static byte[] Renamed(byte[] bytes, string from, string to) =>
        Encoding.Latin1.GetBytes(Encoding.Latin1.GetString(bytes).Replace(from, to));
}
