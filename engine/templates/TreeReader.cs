using System;
using System.Collections.Generic;
using System.IO;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Engine.Scenes;

namespace Engine;

/// <summary>
/// Reads the packed form of templates, scenes and settings assets: a table of texts, one of shapes (a class with the members
/// that were set), the objects with their components, then the components' values member by member.
/// </summary>
sealed partial class TreeReader
{
    /// <summary>Instances of one class for which the same members are stored.</summary>
    sealed class Shape
    {
        public int Name;
        public Member[] Members = [];

        /// <summary>All null when this program doesn't know the class.</summary>
        public object?[] Components = [];
        public int Made;

        /// <summary>The code for its instances; null until <see cref="Knows"/> has accepted the class.</summary>
        public SavedCode? Code;

        /// <summary>Caches the last question to <see cref="Knows"/> and its answer.</summary>
        public Type? Wanted;
        public bool IsKnown;
    }

    struct Member
    {
        public int Name;
        public Wire Wire, Element;

        /// <summary>Its number in the class; -1 when there is no such member.</summary>
        public int Number;
    }

    readonly ReadNotes _notes;
    readonly EngineObject?[] _references;
    readonly HashSet<string> _skipped = [];
    readonly Shape[] _shapes;
    readonly List<SceneObject> _roots = [];

    /// <summary>All objects, then all components, as references number them.</summary>
    EngineObject?[] _nodes = [];

    /// <summary>Components of the root that others refer to already.</summary>
    Component[] _expected = [];

    TreeReader(in AssetData data)
    {
        _notes = data.Notes;
        _references = data.References;
        var bytes = MemoryMarshal.TryGetArray(data.Bytes, out var segment) ? segment : new(data.Bytes.ToArray());
        _bytes = bytes.Array!;
        _at = bytes.Offset;
        _end = bytes.Offset + bytes.Count;
        var version = Raw<byte>();
        if (version != Wires.Version) throw Damaged($"expected format {Wires.Version}, found {version}");
        _texts = ReadTexts();
        _decoded = new string?[_texts.Length];
        _shapes = ReadShapes();
    }

    /// <summary>
    /// Fills the saved members of a settings asset, in place.
    /// Throws <see cref="InvalidDataException"/> when the bytes are damaged.
    /// </summary>
    public static void Fill(EngineObject asset, in AssetData data) => Read(asset, data, static (reader, asset) =>
    {
        reader.ReadObjects(null);
        var shape = reader.Count() == 1 ? reader.Count() : 0;
        if (shape == 0) throw reader.Damaged("expected one record");
        reader.FillAsset(asset!, reader.ShapeAt(shape));
        return true;
    });

    /// <summary>Builds a template's tree in and below an empty object.</summary>
    public static void Fill(SceneObject root, in AssetData data) => Read(root, data, static (reader, root) =>
    {
        reader.ReadObjects((SceneObject)root!);
        if (reader._roots.Count != 1) throw reader.Damaged($"expected one root object, found {reader._roots.Count}");
        if (reader.Count() != 0) throw reader.Damaged("expected no records");
        return true;
    });

    public static SceneContent Scene(in AssetData data) => Read(null, data, static (reader, _) =>
    {
        reader.ReadObjects(null);
        var settings = new List<ISceneSettings>();
        for (var left = reader.Count(); left > 0; left--)
            if (reader.Record<ISceneSettings>() is { } record) settings.Add(record);
        return new SceneContent(reader._roots, settings);
    });

    /// <summary>The asset is marked as alive while it is filled, because setters and hooks of its parts may use it.</summary>
    static T Read<T>(EngineObject? asset, in AssetData data, Func<TreeReader, EngineObject?, T> read)
    {
        TreeReader? reader = null;
        try
        {
            asset?.State = EngineObject.Life.Alive;
            reader = new(data);
            var result = read(reader, asset);
            if (reader._at != reader._end) throw reader.Damaged($"expected the end, found {reader._end - reader._at} more bytes");
            foreach (var skipped in reader._skipped) reader._notes.Skipped(skipped);
            return result;
        }
        catch (Exception e)
        {
            // Other objects may refer to the asset and its parts already.
            asset?.State = EngineObject.Life.Destroyed;
            (asset as SceneObject)?.Vanish();
            foreach (var part in reader?._expected ?? []) part.State = EngineObject.Life.Destroyed;
            if (e is InvalidDataException) throw;
            throw new InvalidDataException($"{e.GetType().Name}: {e.Message}", e);
        }
    }

    Shape[] ReadShapes()
    {
        var shapes = new Shape[Counted(3)];
        var total = 0;
        for (var i = 0; i < shapes.Length; i++)
        {
            var shape = shapes[i] = new() { Name = Count() };
            var components = Counted(1);
            total += components;
            if (total > _end - _at) throw Short(total);
            if (components > 0) shape.Components = new object?[components];
            shape.Members = new Member[Counted(2)];
            foreach (ref var member in shape.Members.AsSpan())
            {
                member.Name = Count();
                member.Wire = Kind();
                if (member.Wire == Wire.List) member.Element = Kind();
                if (member.Element == Wire.List) throw Damaged("expected no list of lists");
            }
        }
        return shapes;
    }

    void ReadObjects(SceneObject? root)
    {
        var count = Counted(6);
        var component = count;
        _nodes = new EngineObject?[count + Counted(1)];
        _expected = root?.TakeExpected() ?? [];
        var depths = new byte[count];
        for (var i = 0; i < count; i++)
        {
            var name = Text();
            var tag = Text();
            var layer = Raw<byte>();
            var active = Bool();
            var parent = Count();
            var parts = Count();
            var o = i == 0 ? root : null;
            for (; parts > 0; parts--)
            {
                if (component == _nodes.Length) throw Damaged($"expected {_nodes.Length - count} components, found more");
                var part = ReadComponent(ShapeAt(Count()), i == 0 ? root : null);
                _nodes[component++] = part;
                o ??= new(part as Transform ?? new());
                if (part is not null && !ReferenceEquals(part, o.TransformField)) o.AttachRaw(part);
            }
            _nodes[i] = o ??= new(new Transform());
            o.LastName = name ?? "";
            o.Tag = tag ?? "";
            o.Layer = layer;
            o.ActiveField = active;
            if (parent == 0) _roots.Add(o);
            else Link(i, parent - 1, depths);
        }
        ReadColumns();
    }

    void Link(int child, int parent, byte[] depths)
    {
        if (parent >= child) throw Damaged($"expected a parent among {child} objects, found {parent}");
        depths[child] = (byte)(depths[parent] + 1);
        if (depths[child] > Wires.MaxTreeDepth) throw Damaged($"expected a tree of at most {Wires.MaxTreeDepth} levels");
        ((SceneObject)_nodes[child]!).TransformField.LinkRaw(((SceneObject)_nodes[parent]!).TransformField);
    }

    Component? ReadComponent(Shape shape, SceneObject? root)
    {
        if (shape.Made == shape.Components.Length) throw Damaged($"expected {shape.Made} components of {Text(shape.Name)}, found more");
        var component = Knows(shape, typeof(Component)) ? Existing(shape.Code!.Type, root) ?? (Component)shape.Code.New() : null;
        shape.Components[shape.Made++] = component;
        return component;
    }

    /// <summary>The root of a template exists before it is read, with its transform and the components that others refer to.</summary>
    Component? Existing(Type type, SceneObject? root)
    {
        if (root is null) return null;
        root.TransformField.State = EngineObject.Life.Alive;
        var component = root.TransformField.GetType() == type ? root.TransformField
            : System.Array.Find(_expected, c => c.State == EngineObject.Life.Awaited && c.GetType() == type);
        component?.State = EngineObject.Life.Alive;
        return component;
    }

    void ReadColumns()
    {
        foreach (var shape in _shapes)
        {
            if (shape.Made < shape.Components.Length)
                throw Damaged($"expected {shape.Components.Length} components of {Text(shape.Name)}, found {shape.Made}");
            if (shape.Made == 0) continue;
            if (shape.Components[0] is null) SkipMembers(shape, shape.Made);
            else ReadMembers(shape, ref Place(ref shape.Components[0]!), shape.Made);
        }
        foreach (var shape in _shapes)
            if (shape is { Made: > 0, Code.Hooked: true })
                foreach (var component in shape.Components)
                    if (component is not null) TreeCopier.AfterLoad(component);
    }

    void FillAsset(EngineObject asset, Shape shape)
    {
        Match(shape, asset.GetType());
        object place = asset;
        ReadMembers(shape, ref Place(ref place), 1);
        if (shape.Code!.Hooked) TreeCopier.AfterLoad(asset);
    }

    /// <summary>Reads the shape's members for a number of instances that lie side by side.</summary>
    void ReadMembers(Shape shape, ref byte first, int count)
    {
        foreach (ref readonly var member in shape.Members.AsSpan())
        {
            (_wire, _element) = (member.Wire, member.Element);
            if (member.Number < 0) Skip(member.Wire, member.Element, count);
            else shape.Code!.Read(this, ref first, count, member.Number);
        }
    }

    void SkipMembers(Shape shape, int count)
    {
        foreach (ref readonly var member in shape.Members.AsSpan()) Skip(member.Wire, member.Element, count);
    }

    /// <summary>Whether this program knows the shape's class, and that class is the wanted one or derives from it.</summary>
    bool Knows(Shape shape, Type wanted)
    {
        if (shape.Wanted == wanted) return shape.IsKnown;
        if (shape.Name == 0 && wanted.IsAbstract) throw Damaged($"expected the name of a {wanted.Name}");
        var type = shape.Name == 0 ? wanted : SavedType.Named(Text(shape.Name)!, wanted)?.Type;
        if (type is null) _skipped.Add($"unknown {wanted.Name} '{Text(shape.Name)}'");
        else if (shape.Code is null) Match(shape, type);
        // Some instances may be half read at this moment, and the code of another class would write past their members.
        else if (shape.Code.Type != type) throw Damaged($"expected a {type.Name}, found a {shape.Code.Type.Name}");
        shape.Wanted = wanted;
        return shape.IsKnown = type is not null;
    }

    void Match(Shape shape, Type type)
    {
        var saved = SavedType.Of(type);
        shape.Code = saved.Code;
        foreach (ref var member in shape.Members.AsSpan())
        {
            var name = Text(member.Name) ?? "";
            member.Number = saved.NumberOf(name);
            if (member.Number < 0)
            {
                _skipped.Add($"unknown member {type.Name}.{name}");
                continue;
            }
            var known = saved.Members[member.Number];
            if (Wires.Fits(member.Wire, known.Wire) && Wires.Fits(member.Element, known.Element)) continue;
            member.Number = -1;
            _skipped.Add($"{type.Name}.{name}, stored as {member.Wire} but now {known.Wire},");
        }
    }

    Shape ShapeAt(int number) =>
        (uint)(number - 1) < (uint)_shapes.Length
            ? _shapes[number - 1]
            : throw Damaged($"expected one of {_shapes.Length} shapes, found {number - 1}");

    static ref byte Place(ref object variable) => ref Unsafe.As<object, byte>(ref variable);
}
