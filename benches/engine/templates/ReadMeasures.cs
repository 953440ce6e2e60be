/*
 * Compares reading the engine's packed template with protobuf-net reading a similar tree of
 * records. Both byte arrays are made once, with the instance, so that only reading is timed.
 * PackRecords uses the template's counts and parents, and the nested types set the layout for both
 * writing and reading.
 */
using System;
using System.Collections.Generic;
using System.IO;
using ProtoBuf;

namespace Bench.engine.templates;

public sealed class ReadMeasures
{
    readonly byte[] _packed = SampleTemplate.Pack();
    readonly byte[] _records = PackRecords();

    [Measure("read the packed form of that template", Peer = nameof(Records), Target = 1)]
    public void Template() => SampleTemplate.Read(_packed);

    /// <summary>
    /// The tree is dropped, but building it is the work to be timed.
    /// </summary>
    public void Records() => Serializer.Deserialize<Tree>(new ReadOnlyMemory<byte>(_records));

    static byte[] PackRecords()
    {
        var tree = new Tree();
        // Adds the parts in order, so that a parent's number is also its index in the list.
        for (var i = 0; i < SampleTemplate.Objects; i++)
            tree.Objects.Add(new()
            {
                Name = "Part " + i,
                Active = true,
                Parent = SampleTemplate.ParentOf(i),
                Position = new() { X = i, Y = 1, Z = 2 },
            });
        // Deals the components out in turn. With 100 objects and 250 components, the first 50
        // parts get three and the others two; number 101 is a door on part 1.
        for (var i = 0; i < SampleTemplate.Components; i++)
        {
            var part = tree.Objects[i % SampleTemplate.Objects];
            switch (i % 3)
            {
                case 0:
                    part.Movers.Add(new() { Way = new() { X = 1, Y = i }, Speed = 2, Loops = i, Target = i, Label = "mover" });
                    break;
                case 1:
                    part.Lamps.Add(new() { Color = new() { X = 1, Z = i, W = 1 }, Strength = 2, Lit = true, Pattern = [1, 2, i] });
                    break;
                default:
                    part.Doors.Add(new() { Other = i, Key = "key", Angle = 90, Time = 1, Area = new() { X = 1, Y = 2, Z = 3, W = i } });
                    break;
            }
        }
        var stream = new MemoryStream();
        Serializer.Serialize(stream, tree);
        // Copies only the bytes written, without the stream's spare room.
        return stream.ToArray();
    }

    /// <summary>
    /// The numbers, not the names, mark the members in the bytes, so they must be unique within a
    /// type.
    /// </summary>
    [ProtoContract]
    public sealed class Tree
    {
        [ProtoMember(1)] public List<Part> Objects = [];
    }

    [ProtoContract]
    public sealed class Part
    {
        [ProtoMember(1)] public string Name = "";
        [ProtoMember(2)] public string Tag = "";
        [ProtoMember(3)] public int Layer;
        [ProtoMember(4)] public bool Active;
        [ProtoMember(5)] public int Parent;
        [ProtoMember(6)] public Numbers Position;
        /// <summary>
        /// A list for each class, so the order between components of different classes isn't kept.
        /// </summary>
        [ProtoMember(7)] public List<MoverRecord> Movers = [];
        [ProtoMember(8)] public List<LampRecord> Lamps = [];
        [ProtoMember(9)] public List<DoorRecord> Doors = [];
    }

    /// <summary>
    /// A struct, so it lies within its record and needs no object of its own.
    /// </summary>
    [ProtoContract]
    public struct Numbers
    {
        [ProtoMember(1)] public float X;
        [ProtoMember(2)] public float Y;
        [ProtoMember(3)] public float Z;
        [ProtoMember(4)] public float W;
    }

    [ProtoContract]
    public sealed class MoverRecord
    {
        [ProtoMember(1)] public Numbers Way;
        [ProtoMember(2)] public float Speed;
        [ProtoMember(3)] public int Loops;
        /// <summary>
        /// The number of an object in place of a reference; reading leaves it a number.
        /// </summary>
        [ProtoMember(4)] public int Target;
        [ProtoMember(5)] public string Label = "";
    }

    [ProtoContract]
    public sealed class LampRecord
    {
        [ProtoMember(1)] public Numbers Color;
        [ProtoMember(2)] public float Strength;
        [ProtoMember(3)] public bool Lit;
        /// <summary>
        /// Packed, the numbers share one tag and length: [1, 2, 4] takes five bytes instead of six.
        /// </summary>
        [ProtoMember(4, IsPacked = true)] public int[] Pattern = [];
    }

    [ProtoContract]
    public sealed class DoorRecord
    {
        [ProtoMember(1)] public int Other;
        [ProtoMember(2)] public string Key = "";
        [ProtoMember(3)] public float Angle;
        [ProtoMember(4)] public float Time;
        [ProtoMember(5)] public Numbers Area;
    }
}
