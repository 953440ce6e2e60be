using System;
using System.Collections.Generic;
using System.Linq;
using System.Runtime.CompilerServices;
using System.Threading.Tasks;
using Engine.Scenes;

namespace Engine;

/// <summary>
/// Draws scenes and templates once off screen. Drivers finish compiling a shader only at its first draw, which takes them longer
/// than a frame may last. Meshes are uploaded on the way.
/// </summary>
public static class Warming
{
    /// <summary>The templates that were warmed, with the pictures that they show. Weak, so that an unloaded one can be collected.</summary>
    static readonly ConditionalWeakTable<SceneObject, HashSet<Texture2D>> s_warmed = [];

    /// <summary>The pictures that the present drawing shows; null outside of it.</summary>
    static HashSet<Texture2D>? s_pictures;

    static Warming() => Game.Ended += s_warmed.Clear;

    /// <summary>
    /// Warms a template, inactive children included, so that the first frame of a copy doesn't stall. Call it where the template is
    /// loaded. The second time it only fetches pictures that the device has lost. Does nothing for null and without a display.
    /// </summary>
    public static void Prepare(SceneObject? template)
    {
        if (!Device.IsOpen || !template) return;
        if (!s_warmed.TryGetValue(template, out var pictures))
        {
            DrawOffScreen([template], null, out pictures);
            s_warmed.Add(template, pictures);
        }
        foreach (var picture in pictures)
            if (picture) picture.Prefetch();
    }

    /// <summary>Warms a material for blits, with the keywords that it has now. Does nothing for null and without a display.</summary>
    public static void PrepareBlits(Material? material)
    {
        if (!Device.IsOpen || !material) return;
        var target = RenderTexture.GetTemporary(1, 1, 24);
        Graphics.Blit(Texture2D.White, target, material);
        RenderTexture.ReleaseTemporary(target);
    }

    /// <summary>Also decodes the pictures of all root objects of which a camera sees something. The others are left to their first draw.</summary>
    /// <param name="assets">What the scene refers to. Materials that no renderer in it uses are warmed for blits.</param>
    internal static void Prepare(Scene scene, params ReadOnlySpan<EngineObject?> assets)
    {
        if (!Device.IsOpen) return;
        var roots = scene.RootObjects;
        var cameras = roots.SelectMany(static root => root.GetAllBelow<Camera>(true));
        Frustum[] views = [.. cameras.Select(static camera => new Frustum(camera.Projection * camera.View))];
        var seen = roots.ToLookup(root => views.Length == 0 || IsSeen(root, views));
        var shown = DrawOffScreen(seen[true], RenderSettings.Sky, out var pictures);
        shown.UnionWith(DrawOffScreen(seen[false], null, out _));
        foreach (var asset in assets)
            if (asset is Material material && !shown.Contains(material)) PrepareBlits(material);
        // They are drawn in this frame. Decoding them side by side takes little longer than the largest one.
        Parallel.ForEach(pictures.Where(static picture => picture.IsMissing), static picture => picture.Decode());
        foreach (var picture in pictures) picture.Prefetch();
    }

    /// <summary>
    /// While something is warmed, notes that it shows a picture, and returns true: the shader is compiled as well with another texture.
    /// </summary>
    internal static bool Notes(Texture2D picture)
    {
        s_pictures?.Add(picture);
        return s_pictures is not null;
    }

    static bool IsSeen(SceneObject root, Frustum[] views) =>
        root.GetAllBelow<Renderer>(true).Any(renderer => Array.Exists(views, view => view.Touches(renderer.Bounds)));

    /// <summary>Returns the materials of the renderers that it drew.</summary>
    static HashSet<Material?> DrawOffScreen(IEnumerable<SceneObject> roots, Material? sky, out HashSet<Texture2D> pictures)
    {
        var before = Device.Context;
        var target = RenderTexture.GetTemporary(1, 1, 24);
        s_pictures = pictures = [];
        try
        {
            return DrawOnto(target, roots, sky);
        }
        finally
        {
            s_pictures = null;
            Device.Restore(before);
            RenderTexture.ReleaseTemporary(target);
        }
    }

    static HashSet<Material?> DrawOnto(RenderTexture target, IEnumerable<SceneObject> roots, Material? sky)
    {
        var shown = new HashSet<Material?>();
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
