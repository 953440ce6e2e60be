using System;
using System.Collections.Generic;
using Engine.Scenes;

namespace Engine;

/// <summary>
/// Draws a new scene once where nobody sees it. Drivers finish a shader only at its first draw, which takes them longer than
/// a frame may last.
/// </summary>
static class Warming
{
    /// <param name="assets">What the scene refers to. Materials that nothing in it shows are taken for such as are drawn over pictures.</param>
    public static void Prepare(Scene scene, params ReadOnlySpan<EngineObject?> assets)
    {
        if (!Device.IsOpen) return;
        var shown = new HashSet<EngineObject?>();
        var (before, target) = (Device.Context, RenderTexture.GetTemporary(1, 1, 24));
        Device.SetTarget(target);
        foreach (var root in scene.RootObjects)
        {
            foreach (var renderer in root.GetAllBelow<Renderer>(true))
            {
                try { Draw(renderer); }
                catch (Exception e) { renderer.ReportFault(e); }
                shown.UnionWith(renderer.MaterialList);
            }
            foreach (var post in root.GetAllBelow<IPostProcess>(true)) post.Warm();
        }
        foreach (var asset in assets)
            if (asset is Material material && material && !shown.Contains(material)) Graphics.Blit(Texture2D.White, target, material);
        if (RenderSettings.Sky is var sky && sky) Graphics.DrawSky(sky);
        Device.Restore(before);
        RenderTexture.ReleaseTemporary(target);
    }

    static void Draw(Renderer renderer)
    {
        renderer.Prepare();
        for (var i = 0; i < renderer.MaterialList.Length; i++)
        {
            var material = renderer.MaterialList[i];
            if (renderer is not StreamedRenderer) renderer.Draw(i, material, default);
            else
            {
                StreamedQuads.Use(material, null, null, new());
                StreamedQuads.Add(1).Clear();
                StreamedQuads.Flush();
            }
        }
    }
}
