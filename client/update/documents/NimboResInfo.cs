using System;
using System.Text.Json;
using Engine;

namespace Nimbo;

/// <summary>The answer of the version-index service.</summary>
public sealed class NimboResInfo
{
    public sealed class ResourceInstance
    {
        public int version;
        public string? url, path;
        public bool isRelease;
        public string? uuid, sig, sigAlg, ClientInstanceKey;

        /// <summary>Parses nothing and returns false.</summary>
        public bool ParseByJson(string text) => false;
    }

    public int latestBinVersion, minimalBinVersion;
    public string? latestBinURL;
    public int latestResVersion;
    public ResourceInstance[]? resList;

    /// <summary>Only logs the members of a JSON object; sets no field and returns false.</summary>
    public bool ParseByJson(string text)
    {
        try
        {
            if (JsonElement.Parse(text) is { ValueKind: JsonValueKind.Object } root)
                foreach (var member in root.EnumerateObject()) Log.Line($"{member.Name} {member.Value}");
        }
        catch (Exception e) when (e is JsonException or InvalidOperationException)
        {
            Log.Warning($"Not a {nameof(NimboResInfo)}: {e.Message}");
        }
        return false;
    }
}
