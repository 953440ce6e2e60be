/*
 * Turns a figure and its clips into one binary glTF file, with a small text file beside it that
 * lists the looping clips. Write makes one instance, whose Describe methods build the JSON tree
 * from the top down. Whenever they come to an array of numbers they hand it to Store, which
 * appends the bytes to a shared stream and returns the accessor number that the JSON then refers
 * to. The stream is thus complete only once the whole tree is built, and an instance serves for
 * one file.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Numerics;
using System.Runtime.InteropServices;
using System.Text;
using System.Text.Json.Nodes;

namespace Modelling;

/// <summary>Writes a figure as binary glTF: a description in JSON, then one block with all the numbers.</summary>
sealed class GltfFile
{
    /// <summary>
    /// The component codes of glTF. The code must fit the element type of the values given to
    /// Store, which takes the byte count from that type but the code from its caller.
    /// </summary>
    const int Bytes = 5121, Shorts = 5122, UnsignedShorts = 5123, Floats = 5126;

    /// <summary>A property of a bone that clips can move. Its values are compared and stored as four numbers.</summary>
    sealed record Channel(Bone Bone, string Property, Func<Pose, Vector4> Read);

    /// <summary>
    /// These only grow, as the JSON refers to views and accessors by their position and to bytes by
    /// their offset.
    /// </summary>
    readonly MemoryStream _data = new();
    readonly JsonArray _views = [], _accessors = [];

    /// <summary>Writes the model, and beside it the notes that tell the packer which clips loop.</summary>
    public static void Write(string path, Figure figure, IReadOnlyList<Clip> clips)
    {
        var file = new GltfFile();
        // Must come before the stream is copied, because describing the figure is what fills it.
        var json = file.Describe(figure, clips).ToJsonString();
        // A chunk's length must be a multiple of 4, and JSON is padded with spaces: 13 characters
        // become 16. Characters can be counted as bytes because the serializer escapes whatever
        // isn't ASCII.
        var text = Encoding.UTF8.GetBytes(json.PadRight((json.Length + 3) / 4 * 4));
        var data = file._data.ToArray();
        using var output = new BinaryWriter(File.Create(path));
        output.Write("glTF"u8);
        output.Write(2);
        // The file's header takes 12 bytes, and each of the two chunks has 8 for its length and
        // type. With 100 bytes of text and 40 of data the total is 168.
        output.Write(12 + 8 + text.Length + 8 + data.Length);
        output.Write(text.Length);
        output.Write("JSON"u8);
        output.Write(text);
        output.Write(data.Length);
        output.Write("BIN\0"u8);
        output.Write(data);
        File.WriteAllText(path + ".txt", $"loops = {string.Join(", ", clips.Where(clip => clip.Loops).Select(clip => clip.Name))}\n");
    }

    JsonObject Describe(Figure figure, IReadOnlyList<Clip> clips)
    {
        var bones = figure.Bones;
        var body = new JsonObject { ["name"] = "Body", ["mesh"] = 0, ["skin"] = 0 };
        // A translation is enough to bring a vertex into its bone's space, since bones at rest
        // have neither turn nor scale. Pose.Skin starts with the same step.
        var bindPoses = Store("MAT4", Floats, bones.Select(bone => Matrix4x4.CreateTranslation(-bone.At)));
        // The entries are evaluated in this order, so the buffer's length has to stay behind all
        // that stores data. Joints, children and channels use a bone's number as its node number,
        // so the bones come first and in that order; the body follows at bones.Count.
        return new()
        {
            ["asset"] = new JsonObject { ["version"] = "2.0" },
            ["extensionsUsed"] = new JsonArray("KHR_materials_unlit"),
            ["scene"] = 0,
            ["scenes"] = List(new JsonObject { ["nodes"] = new JsonArray(0, bones.Count) }),
            ["nodes"] = List([.. bones.Select(bone => Describe(bone, bones)), body]),
            ["skins"] = List(new JsonObject { ["joints"] = List(bones.Select(bone => bone.Number)), ["inverseBindMatrices"] = bindPoses }),
            ["meshes"] = List(new JsonObject
            {
                ["name"] = "Body",
                ["primitives"] = List(figure.Materials.Select((material, number) => Describe(figure.Corners(material), number))),
            }),
            ["materials"] = List(figure.Materials.Select(Describe)),
            ["animations"] = List(DescribeClips(figure, clips)),
            ["accessors"] = _accessors,
            ["bufferViews"] = _views,
            ["buffers"] = List(new JsonObject { ["byteLength"] = _data.Length }),
        };
    }

    static JsonObject Describe(Finish finish)
    {
        var material = new JsonObject { ["name"] = finish.ToString() };
        if (finish == Finish.Bright) material["extensions"] = new JsonObject { ["KHR_materials_unlit"] = new JsonObject() };
        return material;
    }

    static JsonObject Describe(Bone bone, IEnumerable<Bone> all)
    {
        var node = new JsonObject { ["name"] = bone.Name, ["translation"] = Numbers(bone.Place) };
        var children = all.Where(other => other.Parent == bone).Select(child => child.Number).ToArray();
        // Leaves get no entry, as glTF forbids an empty list of children.
        if (children.Length > 0) node["children"] = List(children);
        return node;
    }

    JsonObject Describe(Vertex[] corners, int material)
    {
        // Equal corners share a vertex: two triangles with two corners in common give four
        // vertices and six indices. The indices are 16 bits wide, which limits the distinct
        // vertices of a material, and the bounds below need at least one.
        var vertices = corners.Distinct().ToArray();
        var numbers = vertices.Index().ToDictionary(vertex => vertex.Item, vertex => (ushort)vertex.Index);
        var places = Store("VEC3", Floats, vertices.Select(vertex => vertex.At));
        _accessors[places]!["min"] = Numbers(vertices.Select(vertex => vertex.At).Aggregate(Vector3.Min));
        _accessors[places]!["max"] = Numbers(vertices.Select(vertex => vertex.At).Aggregate(Vector3.Max));
        return new()
        {
            ["material"] = material,
            ["indices"] = Store("SCALAR", UnsignedShorts, corners.Select(corner => numbers[corner])),
            ["attributes"] = new JsonObject
            {
                ["POSITION"] = places,
                ["NORMAL"] = Store("VEC3", Floats, vertices.Select(vertex => vertex.Normal)),
                ["COLOR_0"] = StoreFours(UnsignedShorts, vertices.SelectMany(vertex => Linear(vertex.Color))),
                ["JOINTS_0"] = StoreFours(Bytes, vertices.SelectMany(vertex => Joints(vertex.Weights)), normalized: false),
                ["WEIGHTS_0"] = StoreFours(Bytes, vertices.SelectMany(vertex => Shares(vertex.Weights))),
            },
        };

        // A second bone whose share rounds to 0 is written as joint 0, which glTF expects where a
        // weight is 0.
        static byte[] Joints(Weights weights) => [(byte)weights.Main.Number, (byte)(Other(weights) > 0 ? weights.Other.Number : 0), 0, 0];
        // The main bone gets what is left, so that the weights add up to exactly 255 after
        // rounding: a share of 0.25 gives 64 and 191.
        static byte[] Shares(Weights weights) => [(byte)(255 - Other(weights)), Other(weights), 0, 0];
        static byte Other(Weights weights) => (byte)MathF.Round(weights.OtherShare * 255);
    }

    /// <summary>Every clip sets all that any of them moves. Otherwise a clip that plays beneath it would show through.</summary>
    IEnumerable<JsonObject> DescribeClips(Figure figure, IReadOnlyList<Clip> clips)
    {
        var poses = clips.Select(figure.Sample).ToArray();
        var rest = new Pose(figure.Bones);
        // A channel is kept if it leaves the rest pose in at least one frame of at least one clip.
        var moved = figure.Bones
            .SelectMany(bone => (Channel[])
            [
                new(bone, "rotation", pose => pose.TurnOf(bone).AsVector4()),
                new(bone, "translation", pose => pose.PlaceOf(bone).AsVector4()),
                new(bone, "scale", pose => pose.ScaleOf(bone).AsVector4()),
            ])
            .Where(channel => poses.SelectMany(frames => frames).Any(pose => Differ(channel.Read(pose), channel.Read(rest))))
            .ToArray();
        return clips.Zip(poses, (clip, frames) => Describe(clip, frames, moved));
    }

    JsonObject Describe(Clip clip, Pose[] frames, Channel[] moved)
    {
        var everyFrame = StoreTimes([.. frames.Select((_, frame) => (float)frame / Clip.FramesPerSecond)]);
        // Taken from the whole steps and not from Length, so that it agrees with the last frame:
        // 1.01 seconds make 30 steps, which end at 1.
        var bothEnds = StoreTimes([0, (float)clip.Steps / Clip.FramesPerSecond]);
        JsonArray samplers = [], channels = [];
        foreach (var channel in moved)
        {
            var values = frames.Select(channel.Read).ToArray();
            // Compared with the first frame and not with the one before, so that a slow drift
            // still counts as movement. A still channel needs just two equal keys.
            var still = !values.Any(value => Differ(value, values[0]));
            if (still) values = [values[0], values[0]];
            var output = channel.Property == "rotation" ? StoreTurns(values) : Store("VEC3", Floats, values.Select(v => v.AsVector3()));
            var target = new JsonObject { ["node"] = channel.Bone.Number, ["path"] = channel.Property };
            // The count is read before the sampler is added, and so is the number that it is about
            // to get.
            channels.Add(new JsonObject { ["sampler"] = samplers.Count, ["target"] = target });
            samplers.Add(new JsonObject { ["input"] = still ? bothEnds : everyFrame, ["output"] = output });
        }
        return new() { ["name"] = clip.Name, ["samplers"] = samplers, ["channels"] = channels };
    }

    /// <summary>
    /// Half a millimetre for a place, or about 0.06 degrees for a turn.
    /// </summary>
    static bool Differ(Vector4 a, Vector4 b) => Vector4.Distance(a, b) > 0.0005f;

    int StoreTimes(float[] times)
    {
        // Times must ascend, as the first and last are taken for the bounds that glTF demands of a
        // sampler's input.
        var accessor = Store("SCALAR", Floats, times);
        _accessors[accessor]!["min"] = new JsonArray(times[0]);
        _accessors[accessor]!["max"] = new JsonArray(times[^1]);
        return accessor;
    }

    /// <summary>Of the two quaternions for a turn, takes the one that lies nearer to the frame before.</summary>
    int StoreTurns(Vector4[] turns)
    {
        // Neighbours with opposite signs would make a player blend the long way round. Going
        // forwards compares each turn with one whose sign is already settled.
        for (var i = 1; i < turns.Length; i++)
            if (Vector4.Dot(turns[i], turns[i - 1]) < 0) turns[i] = -turns[i];
        var parts = turns.SelectMany(turn => (float[])[turn.X, turn.Y, turn.Z, turn.W]);
        // Parts lie between -1 and 1, so they fit a short: 0.7071 becomes 23170.
        return StoreFours(Shorts, parts.Select(part => (short)MathF.Round(part * short.MaxValue)));
    }

    /// <param name="normalized">The whole numbers stand for fractions of 1.</param>
    int StoreFours<T>(int component, IEnumerable<T> values, bool normalized = true) where T : unmanaged
    {
        // Four values make one item, so their number must be a multiple of 4.
        var accessor = Store("VEC4", component, values, perItem: 4);
        if (normalized) _accessors[accessor]!["normalized"] = true;
        return accessor;
    }

    /// <summary>Adds values to the data, and returns the number of their accessor.</summary>
    int Store<T>(string type, int component, IEnumerable<T> values, int perItem = 1) where T : unmanaged
    {
        // Runs a lazy sequence just once, as both its length and its bytes are needed.
        T[] all = [.. values];
        var bytes = MemoryMarshal.AsBytes(all.AsSpan());
        // The offset has to be read before the bytes are written.
        _views.Add(new JsonObject { ["buffer"] = 0, ["byteOffset"] = _data.Length, ["byteLength"] = bytes.Length });
        _accessors.Add(new JsonObject
        {
            ["bufferView"] = _views.Count - 1, ["componentType"] = component, ["count"] = all.Length / perItem, ["type"] = type,
        });
        // Zeros fill up to a multiple of 4, so that the next view starts where floats may lie and
        // the whole chunk has a valid length. Five indices take 10 bytes, and the next view starts
        // 12 after them; the view's own length leaves the filling out.
        _data.Write(bytes);
        while (_data.Length % 4 != 0) _data.WriteByte(0);
        return _accessors.Count - 1;
    }

    /// <summary>The format keeps colours in linear space, not in gamma space.</summary>
    static ushort[] Linear(int color)
    {
        // Red is in the highest of the three bytes, and alpha is always full.
        return [Channel(16), Channel(8), Channel(0), ushort.MaxValue];

        ushort Channel(int shift)
        {
            var gamma = (color >> shift & 255) / 255f;
            // The sRGB curve, straight near black and a power above. A byte of 128 comes to about
            // 0.216. Sixteen bits keep dark shades apart: a byte of 1 becomes 20, but would round
            // to 0 in eight bits.
            return (ushort)MathF.Round(ushort.MaxValue * (gamma <= 0.04045f ? gamma / 12.92f : MathF.Pow((gamma + 0.055f) / 1.055f, 2.4f)));
        }
    }

    static JsonArray Numbers(Vector3 v) => [v.X, v.Y, v.Z];

    /// <summary>
    /// Goes through the items at once, which is when lazily described clips and meshes store their
    /// data. Each item must be new, as a JSON node can have only one parent.
    /// </summary>
    static JsonArray List(params IEnumerable<JsonNode> items) => [.. items];
    static JsonArray List(IEnumerable<int> items) => [.. items.Select(item => JsonValue.Create(item))];
}
