/*
 * Writes a figure's bones, skinned mesh, materials and animations to one binary glTF file. Write
 * has Describe build the JSON, and each part of it hands its numbers to Store, which appends them
 * to the shared _data, _views and _accessors and returns an index for the JSON. The description
 * must therefore be complete before the data is copied. An instance serves one figure, since a
 * JSON node can have only one parent.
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
    const int Bytes = 5121, Words = 5125, Floats = 5126;
    const int FramesPerSecond = 30;

    readonly MemoryStream _data = new();
    readonly JsonArray _views = [], _accessors = [];

    public static void Write(string path, Figure figure)
    {
        var file = new GltfFile();
        // Describe fills _data as a side effect, so it has to run before the copy below.
        var text = Encoding.UTF8.GetBytes(file.Describe(figure).ToJsonString());
        var data = file._data.ToArray();
        // glTF wants the length of a chunk to be a multiple of 4: 1001 bytes grow to 1004. The
        // zeros that Resize adds become spaces, which JSON permits after its end.
        Array.Resize(ref text, (text.Length + 3) / 4 * 4);
        text.AsSpan().Replace((byte)0, (byte)' ');
        using var output = new BinaryWriter(File.Create(path));
        // The u8 literals go out as bare bytes, where Write(string) would put a length in front.
        output.Write("glTF"u8);
        output.Write(2);
        output.Write(12 + 8 + text.Length + 8 + data.Length);
        output.Write(text.Length);
        output.Write("JSON"u8);
        output.Write(text);
        output.Write(data.Length);
        output.Write("BIN\0"u8);
        output.Write(data);
    }

    JsonObject Describe(Figure figure)
    {
        // The mesh's node follows those of the bones, so its index is their count. Bones are named
        // by their numbers, which must match their order in the list.
        var (bones, body) = (figure.Bones, figure.Bones.Count);
        // The entries are evaluated from top to bottom, so byteLength has to stay below everything
        // that calls Store. The inverse bind matrices undo only a bone's place, which is enough
        // while bones have no turn at rest.
        return new()
        {
            ["asset"] = new JsonObject { ["version"] = "2.0" },
            ["extensionsUsed"] = new JsonArray("KHR_materials_unlit"),
            ["scene"] = 0,
            ["scenes"] = List(new JsonObject { ["nodes"] = List([.. bones.Where(bone => bone.Parent is null).Select(bone => bone.Number), body]) }),
            ["nodes"] = List([.. bones.Select(bone => Describe(bone, bones)), new JsonObject { ["name"] = "Body", ["mesh"] = 0, ["skin"] = 0 }]),
            ["skins"] = List(new JsonObject { ["joints"] = List(bones.Select(bone => bone.Number)), ["inverseBindMatrices"] = Store("MAT4", Floats, bones.Select(bone => Matrix4x4.CreateTranslation(-bone.At))) }),
            ["meshes"] = List(new JsonObject { ["name"] = "Body", ["primitives"] = List(figure.Surfaces.Select(Describe)) }),
            ["materials"] = List(figure.Surfaces.Select(surface => new JsonObject
            {
                ["name"] = surface.Material,
                ["extensions"] = surface.Bright ? new JsonObject { ["KHR_materials_unlit"] = new JsonObject() } : null,
            })),
            ["animations"] = List(figure.Clips.Select(clip => Describe(clip, figure))),
            ["accessors"] = _accessors,
            ["bufferViews"] = _views,
            ["buffers"] = List(new JsonObject { ["byteLength"] = _data.Length }),
        };
    }

    static JsonObject Describe(Bone bone, IEnumerable<Bone> all)
    {
        var node = new JsonObject { ["name"] = bone.Name, ["translation"] = Numbers(bone.Place) };
        // glTF forbids an empty list of children, so a bone without any gets no entry.
        if (all.Any(other => other.Parent == bone)) node["children"] = List(all.Where(other => other.Parent == bone).Select(other => other.Number));
        return node;
    }

    JsonObject Describe(Surface surface, int number)
    {
        // A vertex has room for four bones, so the heaviest four are kept and their weights
        // divided by their sum. Of 0.5, 0.2, 0.1, 0.1 and 0.1, the first becomes 0.5 / 0.9 = 0.56.
        var holds = surface.Holds.Select(hold => hold.OrderByDescending(h => h.Weight).Take(4).ToArray()).ToArray();
        var places = Store("VEC3", Floats, surface.Places);
        // glTF demands the bounds of positions. Aggregate throws if there are none.
        _accessors[places]!["min"] = Numbers(surface.Places.Aggregate(Vector3.Min));
        _accessors[places]!["max"] = Numbers(surface.Places.Aggregate(Vector3.Max));
        // The number is the surface's index, so the materials must be listed in the order of the
        // surfaces. Bone numbers are stored as bytes and must stay below 256.
        return new()
        {
            ["material"] = number,
            ["indices"] = Store("SCALAR", Words, surface.Triangles),
            ["attributes"] = new JsonObject
            {
                ["POSITION"] = places,
                ["NORMAL"] = Store("VEC3", Floats, surface.Normals),
                ["COLOR_0"] = Store("VEC3", Floats, surface.Colors.Select(Light)),
                ["JOINTS_0"] = Store("VEC4", Bytes, holds.SelectMany(hold => Four(hold, h => (byte)h.Bone.Number)), 4),
                ["WEIGHTS_0"] = Store("VEC4", Floats, holds.SelectMany(hold => Four(hold, h => h.Weight / hold.Sum(other => other.Weight))), 4),
            },
        };
    }

    JsonObject Describe(Clip clip, Figure figure)
    {
        // The length is rounded to whole frames: 0.64 s gives 19 steps and 20 times, the last at
        // 0.633 s.
        var frames = (int)MathF.Round(clip.Length * FramesPerSecond);
        var times = Enumerable.Range(0, frames + 1).Select(frame => (float)frame / FramesPerSecond).ToArray();
        var input = Store("SCALAR", Floats, times);
        (_accessors[input]!["min"], _accessors[input]!["max"]) = (new JsonArray(times[0]), new JsonArray(times[^1]));
        var poses = times.Select(time => { var pose = new Pose(figure); clip.Shape(pose, time); return pose; }).ToArray();
        JsonArray samplers = [], channels = [];
        foreach (var bone in figure.Bones)
        {
            Add(bone, "rotation", "VEC4", pose => pose.TurnOf(bone), Quaternion.Identity);
            Add(bone, "translation", "VEC3", pose => pose.PlaceOf(bone), bone.Place);
            Add(bone, "scale", "VEC3", pose => pose.ScaleOf(bone), Vector3.One);
        }
        return new() { ["name"] = clip.Name, ["samplers"] = samplers, ["channels"] = channels };

        // What stays at rest is left out.
        void Add<T>(Bone bone, string what, string type, Func<Pose, T> read, T rest) where T : unmanaged, IEquatable<T>
        {
            T[] values = [.. poses.Select(read)];
            // The comparison is exact, and a single frame that differs brings in the channel with
            // its values for the whole clip.
            if (values.All(rest.Equals)) return;
            // The count is read before the sampler is added, which makes it that sampler's index.
            // The two additions can't be swapped.
            channels.Add(new JsonObject { ["sampler"] = samplers.Count, ["target"] = new JsonObject { ["node"] = bone.Number, ["path"] = what } });
            samplers.Add(new JsonObject { ["input"] = input, ["output"] = Store(type, Floats, values) });
        }
    }

    /// <summary>Adds values to the data and gives the number by which the description names them.</summary>
    int Store<T>(string type, int component, IEnumerable<T> values, int perItem = 1) where T : unmanaged
    {
        T[] all = [.. values];
        while (_data.Length % 4 != 0) _data.WriteByte(0);
        var bytes = MemoryMarshal.AsBytes(all.AsSpan());
        // The offset is read after the padding and before the write, so it is where these values
        // start.
        _views.Add(new JsonObject { ["buffer"] = 0, ["byteOffset"] = _data.Length, ["byteLength"] = bytes.Length });
        _accessors.Add(new JsonObject { ["bufferView"] = _views.Count - 1, ["componentType"] = component, ["count"] = all.Length / perItem, ["type"] = type });
        _data.Write(bytes);
        return _accessors.Count - 1;
    }

    /// <summary>
    /// An empty place names bone 0 with weight 0, which moves nothing.
    /// </summary>
    static T[] Four<T>((Bone Bone, float Weight)[] holds, Func<(Bone Bone, float Weight), T> read) =>
        [.. Enumerable.Range(0, 4).Select(i => i < holds.Length ? read(holds[i]) : default!)];

    /// <summary>The file counts the light, not what stands in pictures.</summary>
    static Vector3 Light(int color)
    {
        return new(Part(16), Part(8), Part(0));

        // Undoes the sRGB curve, which is straight near black: 128 gives 0.502 and then 0.216,
        // while 10 gives 0.039 and then 0.003.
        float Part(int shift) => (color >> shift & 255) / 255f is var part && part <= 0.04045f ? part / 12.92f : MathF.Pow((part + 0.055f) / 1.055f, 2.4f);
    }

    static JsonArray Numbers(Vector3 v) => [v.X, v.Y, v.Z];

    static JsonArray List(params IEnumerable<JsonNode> items) => [.. items];
    static JsonArray List(IEnumerable<int> items) => [.. items.Select(item => JsonValue.Create(item))];
}
