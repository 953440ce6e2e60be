/*
 * Describes materials as XML and packs the pictures that are embedded in the model. Of a material
 * only the shader, base colour and base texture are kept. PathOf serves both DescribeMaterial and
 * PackPicture, so a reference and the asset it means get the same path.
 */
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Xml.Linq;
using Engine;
using SharpGLTF.Schema2;
using Material = SharpGLTF.Schema2.Material;

namespace Packer;

sealed partial class Model
{
    const string LitShader = "Engine/Lit", UnlitShader = "Engine/Unlit";

    XElement DescribeMaterial(Material material)
    {
        // A shader from the notes wins over the choice that the material's unlit flag would make.
        var shader = _notes.Shaders.GetValueOrDefault(NameOf(material)) ?? (material.Unlit ? UnlitShader : LitShader);
        var surface = material.FindChannel("BaseColor");
        var color = ModelSpace.Color(surface?.Color ?? System.Numerics.Vector4.One);
        // XElement skips null content, so a material without a base texture has no "textures"
        // element at all.
        return new("Material",
            new XAttribute(shader.EndsWith(".shader") ? "shaderFile" : "shader", shader),
            new XElement("colors",
                new XElement("i", new XAttribute("name", "_Color"), new XAttribute("value", $"{color.r},{color.g},{color.b},{color.a}"))),
            surface?.Texture?.PrimaryImage is { } image
                ? new XElement("textures", new XElement("i", new XAttribute("name", "_MainTex"), new XAttribute("texture", PathOf(image))))
                : null);
    }

    /// <summary>
    /// The asset path of a picture. One in a file of its own is imported like any other picture, so it is only referred to.
    /// </summary>
    string PathOf(Image image)
    {
        // Embedded pictures were named without an ending, so the one that fits their content is
        // added here.
        if (image.Content.SourcePath is not { } file) return $"{_paths[image]}.{image.Content.FileExtension}";
        // The way from the model to the picture on disk is applied to the asset path: from
        // models/a/box.gltf, ../tex/wood.png leads to models/tex/wood.png. The leading "/" gives
        // GetFullPath a root from which to resolve the dots, and is cut off again.
        var fromHere = Path.GetRelativePath(Path.GetDirectoryName(_file.File)!, file);
        return Path.GetFullPath(Path.Combine("/", Path.GetDirectoryName(_file.Path)!, fromHere))[1..];
    }

    PackAsset PackPicture(Image image)
    {
        var bytes = image.Content.Content.Span;
        PackedPicture.SizeOf(bytes);
        var packed = PackedPicture.Write(bytes, WrapOf(SamplerOf(image)), TextureFilter.Bilinear, mipMaps: true);
        return new(_file, PathOf(image), typeof(Texture2D), packed);
    }

    /// <summary>The sampler of the first texture that shows a picture; further ones are dropped.</summary>
    TextureSampler? SamplerOf(Image image) => _source.LogicalTextures.FirstOrDefault(texture => texture.PrimaryImage == image)?.Sampler;

    /// <summary>
    /// Only the horizontal mode counts. A missing sampler means repeat, which is also glTF's
    /// default.
    /// </summary>
    static TextureWrap WrapOf(TextureSampler? sampler) => sampler?.WrapS switch
    {
        TextureWrapMode.CLAMP_TO_EDGE => TextureWrap.Clamp,
        TextureWrapMode.MIRRORED_REPEAT => TextureWrap.Mirror,
        _ => TextureWrap.Repeat,
    };
}
