using System;
using Engine;

namespace KZ;

/// <summary>Lets scripts change the scene's light maps.</summary>
public static class LightmapUtils
{
    /// <param name="texPath">Asset paths between commas or bars. The place of one without a texture stays empty.</param>
    public static void SetLightmap(string texPath)
    {
        Log.Line("Set Lightmap: " + texPath);
        var paths = ConvertHelper.AToStrArray(texPath);
        var textures = new Texture?[paths.Length];
        for (var i = 0; i < paths.Length; i++)
        {
            var texture = ResourcesLoad.LoadObject(paths[i], typeof(Texture)) as Texture;
            textures[i] = texture;
            Log.Line($"{i}: {paths[i]}, {(texture ? texture.ToString() : "no texture")}");
        }
        SetLightmap(textures);
    }

    /// <summary>Light maps beyond the given ones stay, unless the scene has fewer than are given.</summary>
    public static void SetLightmap(Texture?[] texArr)
    {
        var maps = RenderSettings.LightMaps;
        if (maps.Length < texArr.Length) maps = new Texture?[texArr.Length];
        texArr.CopyTo(maps, 0);
        RenderSettings.LightMaps = maps;
    }
}
