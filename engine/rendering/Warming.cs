using Engine.Scenes;

namespace Engine;

/// <summary>
/// Draws a new scene once where nobody sees it. Drivers finish a shader only at its first draw, which takes them longer than
/// a frame may last.
/// </summary>
static class Warming
{
    public static void Prepare(Scene scene)
    {
        if (!Device.IsOpen) return;
        var (before, target) = (Device.Context, RenderTexture.GetTemporary(1, 1, 24));
        Device.SetTarget(target);
        foreach (var root in scene.RootObjects)
        {
            foreach (var renderer in root.GetAllBelow<Renderer>(true)) Draw(renderer);
            foreach (var post in root.GetAllBelow<IPostProcess>(true)) post.Warm();
        }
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
            if (renderer is not StreamedRenderer) renderer.Draw(i, material);
            else
            {
                StreamedQuads.Use(material, null, null, new());
                StreamedQuads.Add(1).Clear();
                StreamedQuads.Flush();
            }
        }
    }
}
