/*
 * Builds a prefab in memory as a draft tree, packs it into bytes and loads such bytes back into a
 * scene object. Pack first lists the objects, each with its transform, then deals out movers,
 * lamps and doors by index. Read hands the bytes to the loader behind IPackedAsset. Nothing is
 * random, so each call of Pack describes the same tree.
 */
using System.Linq;
using Engine;

namespace Bench.engine.templates;

sealed class Mover : ScriptComponent
{
    public Vector3 Way;
    public float Speed;
    public int Loops;
    public Transform? Target;
    public string Label = "";
}

sealed class Lamp : ScriptComponent
{
    public Color Color;
    public float Strength;
    public bool Lit;
    public int[] Pattern = [];
}

sealed class Door : ScriptComponent
{
    public SceneObject? Other;
    public string Key = "";
    public float Angle, Time;
    public Rect Area;
}

/// <summary>A tree of 100 objects with 250 components beside the transforms.</summary>
static class SampleTemplate
{
    public const int Objects = 100, Components = 250;

    /// <summary>
    /// Gives each object up to four children: 1 to 4 hang under 0, and 5 to 8 under 1. A parent's
    /// number is below its child's, so it stands earlier in the list.
    /// </summary>
    public static int ParentOf(int number) => number == 0 ? -1 : (number - 1) / 4;

    public static byte[] Pack()
    {
        Modules.Add(typeof(SampleTemplate).Assembly);
        var tree = new DraftTree();
        for (var i = 0; i < Objects; i++)
        {
            tree.Objects.Add(new() { Name = "Part " + i, Parent = ParentOf(i) });
            tree.Objects[i].Components.Add(Record<Transform>(("position", new Vector3(i, 1, 2))));
        }
        // Two full rounds and a half: objects 0 to 49 get three components, the others two.
        for (var i = 0; i < Components; i++) tree.Objects[i % Objects].Components.Add(Component(i, i % Objects));
        return TreeWriter.Write(tree).Bytes;
    }

    public static SceneObject Read(byte[] bytes)
    {
        var template = new SceneObject(new Transform());
        ((IPackedAsset)template).Load(new("Sample.prefab", bytes, []));
        return template;
    }

    /// <summary>
    /// The remainder of i picks the type, and o is the object that holds it. References wrap round,
    /// so they stay inside the tree: a mover on object 98 targets (98 + 7) % 100 = 5.
    /// </summary>
    static DraftRecord Component(int i, int o) => (i % 3) switch
    {
        0 => Record<Mover>(
            ("Way", new Vector3(1, i, 0)), ("Speed", 2f), ("Loops", i),
            ("Target", new DraftInner((o + 7) % Objects, 0)), ("Label", "mover")),
        1 => Record<Lamp>(("Color", new Color(1, 0, i)), ("Strength", 2f), ("Lit", true), ("Pattern", List(1, 2, i))),
        _ => Record<Door>(
            ("Other", new DraftInner((o + 3) % Objects)), ("Key", "key"), ("Angle", 90f), ("Time", 1f), ("Area", new Rect(1, 2, 3, i))),
    };

    static DraftRecord Record<T>(params (string Name, object Value)[] values)
    {
        var record = new DraftRecord(typeof(T));
        foreach (var (name, value) in values) record.Values.Add(name, value);
        return record;
    }

    static DraftList List(params int[] items)
    {
        var list = new DraftList();
        list.AddRange(items.Cast<object?>());
        return list;
    }
}
