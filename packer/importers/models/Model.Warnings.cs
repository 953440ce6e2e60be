using System.Collections.Generic;
using System.IO;
using System.Linq;
using Engine;
using SharpGLTF.Schema2;

namespace Packer;

sealed partial class Model
{
    /// <summary>One line for each material, mesh and clip that will look different in the game, with all that is dropped of it.</summary>
    public IEnumerable<string> Warnings(Pack pack)
    {
        foreach (var material in _source.LogicalMaterials)
        {
            string[] dropped = [.. DroppedStates(material), .. DroppedSampling(material, pack)];
            if (dropped.Length > 0) yield return $"material {NameOf(material)}: not supported: {string.Join("; ", dropped)}";
        }
        foreach (var node in _source.LogicalNodes.Where(HasShapeWeights).DistinctBy(node => node.Mesh))
            yield return $"mesh {NameOf((node.Mesh, (Skin?)node.Skin))}: not supported: shape weights";
        foreach (var clip in _source.LogicalAnimations)
        {
            if (clip.Channels.Any(channel => channel.TargetNodePath == PropertyPath.weights))
                yield return $"clip {NameOf(clip)}: not supported: shape weights";
        }
    }

    static bool HasShapeWeights(SharpGLTF.Schema2.Node node) => node.Mesh is not null && node.GetMorphWeights().Any(weight => weight != 0);

    /// <summary>Blending and culling belong to the shader, so nothing is lost where the notes choose one.</summary>
    IEnumerable<string> DroppedStates(SharpGLTF.Schema2.Material material)
    {
        if (_notes.Shaders.ContainsKey(NameOf(material))) yield break;
        if (material.Alpha != AlphaMode.OPAQUE) yield return $"alpha mode {material.Alpha}";
        if (material.DoubleSided) yield return "two sides";
    }

    /// <summary>A picture has one wrap mode, for both directions and for all materials that show it.</summary>
    IEnumerable<string> DroppedSampling(SharpGLTF.Schema2.Material material, Pack pack)
    {
        if (material.FindChannel("BaseColor")?.Texture is not { PrimaryImage: { } image } texture) yield break;
        var sampler = texture.Sampler;
        if (sampler is not null && sampler.WrapT != sampler.WrapS) yield return "a wrapT that differs from wrapS";
        if (image.Content.SourcePath is { } file)
        {
            if (!File.Exists(file + SideNotes.Ending) && WrapOf(sampler) != PictureNotes.Of(file, pack).wrap)
                yield return $"the sampler of {Path.GetFileName(file)}, whose wrap belongs into the notes beside that picture";
        }
        else if (WrapOf(sampler) != WrapOf(SamplerOf(image))) yield return $"a second sampler for the picture {NameOf(image)}";
    }
}
