using System;
using System.Linq;

namespace Services;

/// <summary>The parts of a request that <see cref="ScriptedServer"/> has read.</summary>
sealed class HttpRequest
{
    readonly string[] _lines;

    public HttpRequest(string text)
    {
        var parts = text.Split("\r\n\r\n", 2);
        _lines = parts[0].Split("\r\n");
        var words = _lines[0].Split(' ');
        Method = words[0];
        Path = Uri.UnescapeDataString(words.ElementAtOrDefault(1)?.Split('?')[0] ?? "");
        Body = parts[1];
    }

    public string Method { get; }

    /// <summary>Decoded, from its first '/' on and without the query.</summary>
    public string Path { get; }

    public string Body { get; }

    public string? Header(string name) =>
        Array.Find(_lines, line => line.StartsWith(name + ":", StringComparison.OrdinalIgnoreCase))?[(name.Length + 1)..].Trim();
}
