using System.Collections.Generic;
using System.Text.Json.Serialization;
using Engine;

namespace KZ;

/// <summary>One character, or child node of a character, in a snapshot.</summary>
public sealed class KZSnapshotCharacter
{
    /// <summary>Only in files: the id by which a parent refers to this record.</summary>
    [JsonInclude, JsonPropertyName("$id"), JsonPropertyOrder(-1), JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)]
    internal string? fileId;

    public string uniqueId = "";

    /// <summary>In scene space, relative to the battle's entrance.</summary>
    public Vector3 localPosition;

    public Vector3 localEulerAngles, localScale;
    public List<KZSnapshotCharacterNode> nodeList = [];

    /// <summary>One entry for each added material: shader, path and values, joined with '|'.</summary>
    public List<string> addMaterials = [];

    public List<string> copyPropertys = [];
    public float shaderTransparency = 1;
    public Color shaderAlbedo;

    [JsonConverter(typeof(SnapshotFile.Children))]
    public List<KZSnapshotCharacter> children = [];
}
