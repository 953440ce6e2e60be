using System;
using System.Collections.Generic;
using System.IO;
using System.Xml.Linq;

namespace Veltra.Framework;

public static class MD5Manager
{
    /// <summary>
    /// Reads a version file: <c>&lt;MD5Files&gt;&lt;file name="…" md5="…" size="…"/&gt;…</c>, whatever the elements in it are called.
    /// Throws when it is missing or not such a file.
    /// </summary>
    public static Dictionary<string, MD5FileInfo> DecodeMD5Version(string path)
    {
        using var stream = File.OpenRead(path);
        var root = PlainXml.Read(stream);
        var list = root.Name == "MD5Files" ? root : root.Element("MD5Files") ?? throw new FormatException("There is no element MD5Files");
        var files = new Dictionary<string, MD5FileInfo>();
        foreach (var node in list.Nodes())
        {
            if (node is not XElement file) throw new FormatException($"MD5Files holds a {node.NodeType}");
            string name = Value(file, "name");
            files.Add(name, new(name, Value(file, "md5").ToLowerInvariant(), long.Parse(Value(file, "size"))));
        }
        return files;
    }

    static string Value(XElement file, string name) =>
        file.Attribute(name)?.Value ?? throw new FormatException($"A file has no {name}");
}
