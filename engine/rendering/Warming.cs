using System;
using System.Collections.Generic;
using System.Runtime.CompilerServices;
using Engine.Scenes;

namespace Engine;

/// <summary>
/// Draws scenes and templates once off screen. Drivers finish compiling a shader only at its first draw, which takes them longer
/// than a frame may last. Meshes are uploaded on the way.
/// </summary>
public static class Warming
{
    /// <summary>The templates that were warmed. Weak, so that an unloaded one can be collected.</summary>
    static readonly ConditionalWeakTable<SceneObject, object?> s_warmed = [];

    static Warming() => Game.Ended += s_warmed.Clear;

    /// <summary>While it draws, a shader gets any other texture in place of one that is still being uploaded.</summary>
    internal static bool IsDrawing { get; private set; }

    /// <summary>
    /// Warms a template, inactive children included, so that the first frame of a copy doesn't stall. Call it where the template is
    /// loaded. Does nothing for null, for a template that was warmed before, and without a display.
    /// </summary>
    public static void Prepare(SceneObject? template)
    {
        if (!Device.IsOpen || !template || !s_warmed.TryAdd(template, null)) return;
        DrawOffScreen([template], null);
    }

    /// <summary>Warms a material for blits, with the keywords that it has now. Does nothing for null and without a display.</summary>
    public static void PrepareBlits(Material? material)
    {
        if (!Device.IsOpen || !material) return;
        var target = RenderTexture.GetTemporary(1, 1, 24);
        Graphics.Blit(Texture2D.White, target, material);
        RenderTexture.ReleaseTemporary(target);
    }

    /// <param name="assets">What the scene refers to. Materials that no renderer in it uses are warmed for blits.</param>
    internal static void Prepare(Scene scene, params ReadOnlySpan<EngineObject?> assets)
    {
        if (!Device.IsOpen) return;
        var shown = DrawOffScreen(scene.RootObjects, RenderSettings.Sky);
        foreach (var asset in assets)
            if (asset is Material material && !shown.Contains(material)) PrepareBlits(material);
    }

    /// <summary>Returns the materials of the renderers that it drew.</summary>
    static HashSet<Material?> DrawOffScreen(IEnumerable<SceneObject> roots, Material? sky)
    {
        var shown = new HashSet<Material?>();
        var before = Device.Context;
        IsDrawing = true;
        var target = RenderTexture.GetTemporary(1, 1, 24);
        Device.SetTarget(target);
        DrawObjects(roots, sky, shown);
        if (Quality.Samples > 1)
        {
            // Drivers compile a shader again for a multisampled target.
            var samples = new Multisampling(new(target), null, target);
            DrawObjects(roots, sky, shown);
            samples.ResolveColor(transparent: false);
            samples.ResolveColor(transparent: true);
            samples.ResolveDepth(target);
            samples.Release();
        }
        foreach (var root in roots)
            foreach (var post in root.GetAllBelow<IPostProcess>(true)) post.Warm();
        IsDrawing = false;
        Device.Restore(before);
        RenderTexture.ReleaseTemporary(target);
        return shown;
    }

    static void DrawObjects(IEnumerable<SceneObject> roots, Material? sky, HashSet<Material?> shown)
    {
        foreach (var root in roots)
        {
            foreach (var renderer in root.GetAllBelow<Renderer>(true))
            {
                try { Draw(renderer); }
                catch (Exception e) { renderer.ReportFault(e); }
                shown.UnionWith(renderer.MaterialList);
            }
        }
        if (sky) Graphics.DrawSky(sky);
    }

    static void Draw(Renderer renderer)
    {
        renderer.Prepare();
        var materials = renderer.MaterialList;
        for (var i = 0; i < materials.Length; i++)
        {
            if (renderer is StreamedRenderer streamed) streamed.DrawEmptyQuad(materials[i]);
            else renderer.Draw(i, materials[i], default);
        }
    }
}
