using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Runtime.InteropServices;

namespace Tests;

/// <summary>Writes a glTF file: adds the buffers for given numbers, so that a test writes only the other parts as JSON.</summary>
sealed class GltfText
{
    readonly MemoryStream _data = new();
    readonly List<string> _views = [], _accessors = [];

    /// <summary>Adds an accessor with these numbers and returns its index. Type: SCALAR, VEC2, VEC3, VEC4 or MAT4.</summary>
    public int Add<T>(string type, params T[] values) where T : unmanaged
    {
        var width = type switch { "SCALAR" => 1, "MAT4" => 16, _ => type[3] - '0' };
        var component = values switch { float[] => 5126, ushort[] => 5123, _ => 5121 };
        var bounds = values is float[] floats && type is "SCALAR" or "VEC3"
            ? $$""","min":[{{Extreme(Enumerable.Min)}}],"max":[{{Extreme(Enumerable.Max)}}]""" : "";
        _views.Add($$"""{"buffer":0,"byteOffset":{{_data.Length}},"byteLength":{{values.Length * Marshal.SizeOf<T>()}}}""");
        _accessors.Add($$"""
            {"bufferView":{{_views.Count - 1}},"componentType":{{component}},"count":{{values.Length / width}},"type":"{{type}}"{{bounds}}}
            """);
        _data.Write(MemoryMarshal.AsBytes(values.AsSpan()));
        while (_data.Length % 4 != 0) _data.WriteByte(0);
        return _views.Count - 1;

        string Extreme(Func<IEnumerable<float>, float> pick) =>
            string.Join(',', Enumerable.Range(0, width).Select(i => pick(((float[])(object)values).Where((_, at) => at % width == i))));
    }

    /// <summary>The whole file, with the given JSON members beside the buffers.</summary>
    public string With(string rest) => $$"""
        {
          "asset": { "version": "2.0" },
          {{rest}},
          "accessors": [{{string.Join(',', _accessors)}}],
          "bufferViews": [{{string.Join(',', _views)}}],
          "buffers": [{
            "byteLength": {{_data.Length}},
            "uri": "data:application/octet-stream;base64,{{Convert.ToBase64String(_data.ToArray())}}"
          }]
        }
        """;
}
