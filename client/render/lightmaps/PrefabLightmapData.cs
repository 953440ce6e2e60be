using System.Collections.Generic;
using Engine;

/// <summary>
/// Keeps which part of which light map each renderer of a template uses, and applies it to every copy. Put it on the template's root.
/// </summary>
public sealed class PrefabLightmapData : ScriptComponent
{
    const string Keyword = "LIGHTMAP_ON";

    static bool s_isEnvironmentRefreshed;

    public List<RendererInfo> m_RendererInfo = [];

    static PrefabLightmapData() => Game.Ended += static () => s_isEnvironmentRefreshed = false;

    /// <summary>Records the active mesh renderers that use a light map.</summary>
    public void SaveLightmap()
    {
        m_RendererInfo.Clear();
        foreach (var renderer in GetAllBelow<MeshRenderer>())
        {
            if (renderer.LightMapIndex == -1) continue;
            m_RendererInfo.Add(new()
            {
                renderer = renderer,
                lightmapIndex = renderer.LightMapIndex,
                lightmapOffsetScale = renderer.LightMapPlace,
            });
        }
    }

    /// <summary>Applies the records.</summary>
    public void LoadLightmap()
    {
        if (!s_isEnvironmentRefreshed) RenderSettings.RefreshEnvironment();
        s_isEnvironmentRefreshed = true;
        foreach (var info in m_RendererInfo)
        {
            var renderer = info.renderer;
            if (!renderer) continue;
            renderer.LightMapIndex = info.lightmapIndex;
            renderer.LightMapPlace = info.lightmapOffsetScale;
            var mesh = renderer.Get<MeshRenderer>();
            if (mesh && mesh.SharedMaterial) mesh.SharedMaterial.EnableKeyword(Keyword);
        }
    }

    /// <summary>Takes over the places of another list, one by one, and applies them. Does nothing when that list is shorter.</summary>
    public void CopyLightmapData(List<RendererInfo> rendererInfo)
    {
        if (rendererInfo.Count < m_RendererInfo.Count) return;
        var copied = new List<RendererInfo>();
        for (var i = 0; i < m_RendererInfo.Count; i++) copied.Add(rendererInfo[i] with { renderer = m_RendererInfo[i].renderer });
        m_RendererInfo = copied;
        LoadLightmap();
    }

    protected override void CreateStep() => LoadLightmap();

    public struct RendererInfo
    {
        public Renderer? renderer;

        /// <summary>Its index in the scene's light maps; -1 for none.</summary>
        public int lightmapIndex;

        /// <summary>Scale, then offset.</summary>
        public Vector4 lightmapOffsetScale;
    }
}
