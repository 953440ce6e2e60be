/*
 * Packs a draft tree into bytes and collects the assets it refers to. Write first stores the
 * objects with the shape number of each component, then the components' values, shape by shape and
 * member by member, and last the separate records. Texts, shapes and references get their numbers
 * when they are first met, so Finish can put the tables in front only at the end. TreeReader reads
 * in exactly this order, so the two have to change together.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Writes a checked draft in the packed form that the game reads.</summary>
public sealed partial class TreeWriter
{
    /// <summary>A class with the members that are set, and how many components are of this shape.</summary>
    sealed record Shape(int Number, string? Class, SavedMember[] Members)
    {
        /// <summary>
        /// Kept in the order in which WriteObjects met them; the reader creates its instances in
        /// the same order and matches the values by position.
        /// </summary>
        public List<DraftRecord> Components { get; } = [];
    }

    readonly DraftTree _tree;
    readonly List<string> _texts = [];
    readonly Dictionary<string, int> _textNumbers = [];
    readonly List<Shape> _shapes = [];
    readonly Dictionary<string, Shape> _shapesByKey = [];
    readonly List<AssetReference> _references = [];
    /// <summary>
    /// The node number of each object's first component, where nodes are all objects and then all
    /// components. Two objects with 3 and 1 components give 2 and 5.
    /// </summary>
    readonly int[] _firstComponents;
    readonly BinaryWriter _out = new(new MemoryStream());
    int _depth;

    TreeWriter(DraftTree tree)
    {
        _tree = tree;
        _firstComponents = new int[tree.Objects.Count];
        var next = tree.Objects.Count;
        for (var i = 0; i < _firstComponents.Length; i++)
        {
            _firstComponents[i] = next;
            next += tree.Objects[i].Components.Count;
        }
    }

    /// <summary>
    /// The packed bytes, and the assets that they refer to by number. The hooks of the classes run here; when one fails,
    /// or the tree is nested too deep, an <see cref="InvalidDataException"/> is thrown.
    /// </summary>
    public static (byte[] Bytes, IReadOnlyList<AssetReference> References) Write(DraftTree tree)
    {
        var writer = new TreeWriter(tree);
        writer.WriteObjects();
        // Works on a copy because writing a nested record can add to _shapes during the loop.
        // Shapes added here have no components, so nothing is missed.
        foreach (var shape in writer._shapes.ToArray())
            foreach (var member in shape.Members)
                foreach (var component in shape.Components) writer.WriteValue(component.Values[member.Name], member.Type, member.Wire);
        writer.WriteCount(tree.Records.Count);
        // Declaring them as object makes WriteRecord store the class name, without which the
        // reader couldn't tell which settings class to create.
        foreach (var record in tree.Records) writer.WriteRecord(record, typeof(object));
        return (writer.Finish(), writer._references);
    }

    void WriteObjects()
    {
        WriteCount(_tree.Objects.Count);
        WriteCount(_tree.Objects.Sum(o => o.Components.Count));
        var depths = new int[_tree.Objects.Count];
        foreach (var (i, o) in _tree.Objects.Index())
        {
            // Relies on parents standing before their children, so that the parent's depth is
            // known; the reader refuses any other order.
            if (o.Parent >= 0) depths[i] = depths[o.Parent] + 1;
            if (depths[i] > Wires.MaxTreeDepth)
                throw new InvalidDataException($"'{o.Name}': objects are nested more than {Wires.MaxTreeDepth} deep");
            WriteText(o.Name);
            WriteText(o.Tag);
            _out.Write((byte)o.Layer);
            _out.Write(o.Active);
            WriteCount(o.Parent + 1);
            WriteCount(o.Components.Count);
            foreach (var (k, component) in o.Components.Index())
            {
                // Hooks can change which members are set, so they have to run before the shape is
                // chosen.
                var stored = RunHooks(component, new(i, k));
                var shape = ShapeOf(stored, SavedType.NameOf(component.Type));
                shape.Components.Add(stored);
                WriteCount(shape.Number);
            }
        }
    }

    /// <summary>Puts the tables of texts and shapes before the body; they are complete only once the body is written.</summary>
    byte[] Finish()
    {
        // The shape table is written after the body but before the text table, because its class
        // and member names can still add texts.
        var body = Bytes();
        _out.BaseStream.SetLength(0);
        foreach (var shape in _shapes)
        {
            WriteText(shape.Class);
            WriteCount(shape.Components.Count);
            WriteCount(shape.Members.Length);
            foreach (var member in shape.Members)
            {
                WriteText(member.Name);
                _out.Write((byte)member.Wire);
                if (member.Wire == Wire.List) _out.Write((byte)member.Element);
            }
        }
        var shapes = Bytes();
        _out.BaseStream.SetLength(0);
        _out.Write(Wires.Version);
        WriteCount(_texts.Count);
        // Write(string) puts the length in UTF-8 bytes, as a varint, before the text, which is
        // what ReadTexts expects.
        _texts.ForEach(_out.Write);
        WriteCount(_shapes.Count);
        _out.Write(shapes);
        _out.Write(body);
        return Bytes();
    }

    byte[] Bytes() => ((MemoryStream)_out.BaseStream).ToArray();

    void WriteValue(object? value, Type type, Wire wire)
    {
        switch (wire)
        {
            case Wire.Text: WriteText((string?)value); break;
            case Wire.Curve: WriteCurve((Curve?)value); break;
            case Wire.Reference: WriteCount(value is null ? 0 : 1 + NumberOf(value)); break;
            case Wire.Record: WriteRecord((DraftRecord?)value, type); break;
            case Wire.List: WriteList((DraftList?)value, SavedType.ElementOf(type)!); break;
            case Wire.Long when type.IsEnum:
                // Convert.ToInt64 throws for a ulong above long.MaxValue, so such enums are cast
                // instead, which keeps their bits.
                _out.Write(type.GetEnumUnderlyingType() == typeof(ulong) ? (long)Convert.ToUInt64(value) : Convert.ToInt64(value));
                break;
            default: WritePlain(value!); break;
        }
    }

    void WritePlain(object value)
    {
        // The value's own type decides how many bytes are written, not the wire. It must already
        // match the member: an int given for a long member would write 4 bytes where the reader
        // takes 8.
        switch (value)
        {
            case bool v: _out.Write(v); break;
            case byte v: Raw(v); break;
            case short v: Raw(v); break;
            case ushort v: Raw(v); break;
            case int v: Raw(v); break;
            case uint v: Raw(v); break;
            case long v: Raw(v); break;
            case float v: Raw(v); break;
            case double v: Raw(v); break;
            case Vector2 v: Raw(v); break;
            case Vector3 v: Raw(v); break;
            case Vector4 v: Raw(v); break;
            case Quaternion v: Raw(v); break;
            case Color v: Raw(v); break;
            case Color32 v: Raw(v); break;
            case Rect v: Raw(v); break;
            case Bounds v: Raw(v); break;
            case LayerMask v: Raw(v); break;
            default: throw new ArgumentException($"A draft can't hold a {value.GetType()}");
        }
    }

    /// <summary>
    /// Writes the value as it lies in memory, so the field order of the structs above is part of
    /// the format.
    /// </summary>
    void Raw<T>(T value) where T : unmanaged => _out.Write(MemoryMarshal.AsBytes(new ReadOnlySpan<T>(in value)));

    void WriteCurve(Curve? curve)
    {
        _out.Write(curve is not null);
        if (curve is null) return;
        _out.Write((byte)curve.Before);
        _out.Write((byte)curve.After);
        WriteCount(curve.Count);
        foreach (var key in curve.Keys) Raw(key);
    }

    void WriteList(DraftList? list, Type element)
    {
        // Null is 0 and an empty list is 1, so the two stay distinct.
        WriteCount(list is null ? 0 : 1 + list.Count);
        var wire = Wires.Of(element);
        foreach (var value in list ?? []) WriteValue(value, element, wire);
    }

    /// <summary>Writes the class name only where it differs from the member's declared type.</summary>
    void WriteRecord(DraftRecord? record, Type declared)
    {
        // A missing struct can't be stored as 0, so it becomes an empty record of the declared
        // type and still gets a shape.
        if (record is null && !declared.IsValueType)
        {
            WriteCount(0);
            return;
        }
        record = RunHooks(record ?? new(declared), null);
        if (++_depth > Wires.MaxRecordDepth)
            throw new InvalidDataException($"{record.Type.Name}: records are nested more than {Wires.MaxRecordDepth} deep");
        var shape = ShapeOf(record, record.Type == declared ? null : SavedType.NameOf(record.Type));
        WriteCount(shape.Number);
        foreach (var member in shape.Members) WriteValue(record.Values[member.Name], member.Type, member.Wire);
        _depth--;
    }

    Shape ShapeOf(DraftRecord record, string? name)
    {
        var type = SavedType.Of(record.Type);
        foreach (var set in record.Values.Keys)
            if (type.Member(set) is null) throw new ArgumentException($"{record.Type.Name} has no saved member '{set}'");
        // Follows the order of the class, not of the draft, so records with the same members set
        // share a shape however they were filled.
        SavedMember[] members = [.. type.Members.Where(m => record.Values.ContainsKey(m.Name))];
        // Without a name the key starts with a zero character and the type: member x of a class A
        // gives "\0A\0x", but "A\0x" when named A. Unnamed records of different classes thus never
        // share a shape.
        var key = string.Join('\0', members.Select(m => m.Name).Prepend(name ?? "\0" + record.Type));
        if (_shapesByKey.TryGetValue(key, out var shape)) return shape;
        shape = new(_shapes.Count + 1, name, members);
        _shapes.Add(shape);
        return _shapesByKey[key] = shape;
    }

    /// <summary>Even numbers count the objects and then the components of the tree, odd ones the references to other assets.</summary>
    int NumberOf(object target)
    {
        // Example: object 3 gives 6, and the asset at index 2 gives 5. WriteValue adds 1 to keep 0
        // for null.
        if (target is DraftInner inner) return 2 * (inner.Component < 0 ? inner.Object : _firstComponents[inner.Object] + inner.Component);
        var reference = (AssetReference)target;
        var number = _references.IndexOf(reference);
        if (number < 0)
        {
            number = _references.Count;
            _references.Add(reference);
        }
        return 2 * number + 1;
    }

    void WriteText(string? text)
    {
        // The number is the position in _texts plus one, so both collections have to grow
        // together.
        if (text is not null && _textNumbers.TryAdd(text, _texts.Count + 1)) _texts.Add(text);
        WriteCount(text is null ? 0 : _textNumbers[text]);
    }

    /// <summary>
    /// Counts must not be negative: such a number would be written in five bytes, and the reader
    /// refuses it.
    /// </summary>
    void WriteCount(int count) => _out.Write7BitEncodedInt(count);
}
