using Engine;

/// <summary>
/// Scrolls the texture of the renderer beside it. It sends "_MainTex_ST" with the offset first and the tiling behind it, so the material
/// needs a shader that reads it so.
/// </summary>
public sealed class RunUV : ScriptComponent
{
    static readonly PropertyId s_placement = "_MainTex_ST";

    /// <summary>In widths and heights of the texture a second.</summary>
    public float m_SpeedU = 0.1f, m_SpeedV = -0.1f;

    float m_TilingX, m_TilingY;
    Renderer? _renderer;
    readonly PropertyBlock _material = new();

    protected override void StartStep()
    {
        _renderer = Get<Renderer>();
        if (!_renderer) return;
        _renderer.GetBlock(_material);
        var placement = _material.GetVector(s_placement);
        m_TilingX = placement.z;
        m_TilingY = placement.w;
    }

    protected override void FrameStep()
    {
        if (!_renderer) return;
        _renderer.GetBlock(_material);
        _material.SetVector(s_placement, new(Offset(m_SpeedU), Offset(m_SpeedV), m_TilingX, m_TilingY));
        _renderer.SetBlock(_material);
    }

    /// <summary>Wraps around after 1,024 whole textures, so that it stays precise over days.</summary>
    static float Offset(float speed) => (float)(Time.ExactNow * speed % 1024);
}
