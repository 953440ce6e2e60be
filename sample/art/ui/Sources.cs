using System.IO;
using System.Runtime.CompilerServices;
using System.Text.Json.Nodes;

namespace Drawing;

/// <summary>Where the art lies, and the outlines that are kept there.</summary>
static class Sources
{
    public static string Art => Path.Combine(Here(), "..");

    public static JsonObject Read(string file) => JsonNode.Parse(File.ReadAllText(Path.Combine(Art, file)))!.AsObject();

    static string Here([CallerFilePath] string file = "") => Path.GetDirectoryName(file)!;
}
