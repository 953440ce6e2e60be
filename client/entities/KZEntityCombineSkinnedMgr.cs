using System;
using System.Collections.Generic;
using System.Linq;
using Engine;

namespace KZ;

/// <summary>Merges the skinned parts of a character into one mesh, for the scripts.</summary>
public sealed class KZEntityCombineSkinnedMgr : SingletonPtr<KZEntityCombineSkinnedMgr>
{
    /// <summary>The side that the atlas starts with; packing enlarges it as needed.</summary>
    const int COMBINE_TEXTURE_MAX = 512;

    const string COMBINE_DIFFUSE_TEXTURE = "_MainTex";

    /// <summary>The parts and their meshes stay as they are; hiding them is up to the caller.</summary>
    /// <param name="skeleton">Its own skinned renderer gets the merged mesh. The parts' bones are found below it by name.</param>
    /// <param name="combine">True draws with one material and an atlas of the main textures; false keeps all materials.</param>
    public void CombineObject(SceneObject skeleton, SkinnedRenderer?[] meshes, bool combine)
    {
        var target = skeleton.Get<SkinnedRenderer>();
        SkinnedRenderer[] sources = [.. meshes.Where(part => part && part.Mesh && part.Mesh.SubmeshCount > 0)!];
        if (!target || sources.Length == 0)
        {
            Logger.LogErr($"Nothing is combined on {skeleton.Name}: that takes a skinned renderer on it and at least one part with a mesh");
            return;
        }

        List<MeshPart> parts = [];
        List<Material?> materials = [];
        foreach (var source in sources)
        {
            var own = source.Materials;
            for (int submesh = 0; submesh < source.Mesh!.SubmeshCount; submesh++)
            {
                parts.Add(new(source.Mesh, submesh));
                materials.Add(own.ElementAtOrDefault(Math.Min(submesh, own.Length - 1)));
            }
        }
        if (combine) materials = [PackAtlas(parts, materials)];

        var merged = new Mesh();
        merged.Merge(parts, asOne: combine);
        target.Bones = MatchBones(skeleton, sources);
        target.Mesh = merged;
        target.SharedMaterials = [.. materials];
    }

    /// <summary>One bone for each bind pose of each part. The skeleton's root replaces one without a match, so none shifts.</summary>
    static Transform[] MatchBones(SceneObject skeleton, SkinnedRenderer[] sources)
    {
        Dictionary<string, Transform> byName = [];
        foreach (var joint in skeleton.GetAllBelow<Transform>(inactive: true)) byName.TryAdd(joint.Name, joint);

        List<Transform> bones = [];
        foreach (var source in sources)
        {
            var own = source.Bones;
            for (int i = 0; i < source.Mesh!.BoneCount; i++)
            {
                var bone = own.ElementAtOrDefault(i);
                string name = bone ? bone.Name : $"number {i}";
                if (!byName.ContainsKey(name)) Logger.LogErr($"The bone {name} of {source.Name} has no match in {skeleton.Name}");
                bones.Add(byName.GetValueOrDefault(name, skeleton.Transform));
            }
        }
        return [.. bones];
    }

    /// <summary>Gives each part texture coordinates within the rectangle of its own material, and returns the atlas's material.</summary>
    static Material PackAtlas(List<MeshPart> parts, List<Material?> materials)
    {
        var atlas = new Texture2D(COMBINE_TEXTURE_MAX, COMBINE_TEXTURE_MAX);
        var textures = materials.Select(material => material ? material.GetTexture(COMBINE_DIFFUSE_TEXTURE) as Texture2D : null);
        var places = atlas.Pack([.. textures]);
        for (int i = 0; i < parts.Count; i++)
        {
            var mesh = parts[i].Mesh;
            var place = places[i];
            var own = mesh.UV.Length > 0 ? mesh.UV : new Vector2[mesh.Vertices.Length];
            var mapped = Array.ConvertAll(own, uv => new Vector2(uv.x * place.width + place.x, uv.y * place.height + place.y));
            parts[i] = parts[i] with { UV = mapped };
        }
        var first = materials[0];
        return new Material(first ? first.Shader : null) { MainTexture = atlas };
    }
}
