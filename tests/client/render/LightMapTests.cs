/*
 * Checks how light maps and the sky are put into the render settings, and how a template's parts
 * keep their places in the light maps when it is copied. The settings are shared, so the calls
 * within a test build on each other. Maps and Places turn the state into short texts to compare.
 */
using System.Linq;
using Engine;
using KZ;
using Xunit;

namespace Tests;

public sealed class LightMapTests() : RenderedGame(8, 4)
{
    static string Maps => string.Join(',', RenderSettings.LightMaps.Select(map => map ? map.Name : "-"));

    [Fact]
    public void Light_maps_are_replaced_from_the_first_on()
    {
        LightmapUtils.SetLightmap([Texture2D.White, null]);
        Assert.Equal(2, RenderSettings.LightMaps.Length);
        LightmapUtils.SetLightmap([.. Enumerable.Repeat(Texture2D.Black, 5)]);
        // Comma and bar both separate names. The three entries replace the first three of five,
        // the one that isn't found leaves an empty place, and the last two stay black.
        LightmapUtils.SetLightmap("lake/Moon.png,lake/None.png|lake/Sky.png");
        Assert.Equal($"Moon,-,Sky,{Texture2D.Black.Name},{Texture2D.Black.Name}", Maps);
    }

    [Fact]
    public void The_sky_is_a_material_or_none()
    {
        SkyBoxUtils.AddSkyBoxComponent("lake/Light.mat");
        Assert.Equal("Light", RenderSettings.Sky!.Name);
        // An empty path takes the sky away.
        SkyBoxUtils.AddSkyBoxComponent("");
        Assert.Null(RenderSettings.Sky);
    }

    [Fact]
    public void Copies_of_a_template_keep_their_places_in_the_light_maps()
    {
        var root = new SceneObject("House");
        foreach (var index in (int[])[-1, 2, 3])
        {
            var part = new SceneObject($"Part{index}").Add<MeshRenderer>();
            part.Transform.SetParent(root.Transform, false);
            part.LightMapIndex = index;
            part.LightMapPlace = new(index, 1, 0, 0);
        }
        var data = root.Add<PrefabLightmapData>();
        data.SaveLightmap();
        // The part with the index -1 has no light map and isn't saved.
        Assert.Equal([2, 3], data.m_RendererInfo.Select(info => info.lightmapIndex));
        // Clears the template's own indices, so that those of the copy can come from the saved
        // data alone.
        foreach (var part in root.GetAllBelow<MeshRenderer>()) part.LightMapIndex = -1;

        var copy = SceneObject.Copy(root).Get<PrefabLightmapData>()!;
        Assert.Equal("-1 2 3", Places(copy));

        // One entry is too few for the two saved parts, so nothing is changed. Of the three
        // entries below the first two are used, and the template keeps its -1 throughout.
        copy.CopyLightmapData([new() { lightmapIndex = 7 }]);
        Assert.Equal("-1 2 3", Places(copy));
        copy.CopyLightmapData([new() { lightmapIndex = 7 }, new() { lightmapIndex = 8 }, new() { lightmapIndex = 9 }]);
        Assert.Equal("-1 7 8", Places(copy));
        Assert.Equal("-1 -1 -1", Places(data));
    }

    static string Places(Component root) => string.Join(' ', root.GetAllBelow<MeshRenderer>().Select(part => part.LightMapIndex));
}
