using System;
using System.Linq;
using Engine;

namespace KZ;

/// <summary>Finds the shaders and textures of post-processing by name.</summary>
public static class PostProcessingHelper
{
    public const string SHADER_AB_NAME = "bundle_postprocessingshaderbundle";

    /// <summary>All shaders of the bundle, which stays loaded from their first use on.</summary>
    static Shader[]? s_shaderArray;

    static PostProcessingHelper() => Game.Ended += static () => s_shaderArray = null;

    /// <summary>Called at the start of the game and at each restart of the scripts. There is nothing to prepare.</summary>
    public static void InitHelper() { }

    /// <summary>Null when the bundle is missing or has no shader of that name.</summary>
    public static Shader? GetPostProcessingShaderFromAB(string shaderName)
    {
        if (s_shaderArray is null)
        {
            var bundle = KZAssetBundleManager.getInstance.GetAssetBundle(SHADER_AB_NAME);
            if (!bundle) return null;
            s_shaderArray = [.. bundle.LoadAllAssets().OfType<Shader>()];
        }
        return Array.Find(s_shaderArray, shader => shader.Name == shaderName);
    }

    public static Texture? GetPostProcessingTexFromAB(string texturePath) =>
        ResourcesLoad.LoadObject(texturePath, typeof(Texture)) as Texture;
}
