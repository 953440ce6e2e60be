using System.Collections.Generic;
using System.IO;

namespace Packer;

/// <summary>The lines of a small hand-written list: trimmed, without empty ones and those that begin with "#".</summary>
static class TextLines
{
    public static IEnumerable<(int Number, string Text)> Read(string file)
    {
        int number = 0;
        foreach (string line in File.ReadLines(file))
        {
            number++;
            string text = line.Trim();
            if (text.Length > 0 && text[0] != '#')
                yield return (number, text);
        }
    }

    /// <summary>The lines <c>key = value</c>; any other is reported.</summary>
    public static IEnumerable<(int Number, string Key, string Value)> ReadPairs(string file, PackErrors errors)
    {
        foreach (var (number, line) in Read(file))
        {
            int equals = line.IndexOf('=');
            if (equals > 0) yield return (number, line[..equals].TrimEnd(), line[(equals + 1)..].TrimStart());
            else errors.Add(file, number, $"expected \"key = value\", found \"{line}\"");
        }
    }
}
