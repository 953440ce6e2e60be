using System;
using System.Collections.Generic;
using System.Linq;
using Engine;

namespace KZ;

/// <summary>Groups of a scene's meshes, by name, whose materials can be changed together.</summary>
public sealed class KZMaterialAgent : SingletonMono<KZMaterialAgent>
{
    public sealed class MaterialNode
    {
        public string name = "";
        public MeshRenderer[] meshRenderers = [];
    }

    public MaterialNode[] materialNodeArray = [];

    /// <summary>Each mesh gets its own material. Null for an unknown name.</summary>
    public List<Material>? GetMaterials(string name) =>
        Array.Find(materialNodeArray, node => node.name == name) is { } group
            ? [.. group.meshRenderers.Select(static mesh => mesh.Material).OfType<Material>()]
            : null;
}
