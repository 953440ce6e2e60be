using Engine;

namespace KZ;

/// <summary>
/// Fills the picture of the camera beside it with a blurred backdrop before that camera draws its own objects. The backdrop is what
/// another camera sees.
/// </summary>
public sealed class SyncBlur : ScriptComponent
{
    const int DepthBits = 16, Across = 0, Down = 3;
    const string FastKeyword = "_FastBlur";

    static readonly PropertyId s_blurSize = "_BlurSize";

    /// <summary>Sees the backdrop. While there is none, nothing is drawn.</summary>
    public Camera? m_BackLayerCamera;

    /// <summary>Blurs across in pass 0 and down in pass 3. A component that starts without one switches itself off for good.</summary>
    public Material? m_BlurMaterial;

    public bool isLowLOD;

    /// <summary>How often the size of the backdrop is halved. Like the iterations, it takes effect when the spread changes.</summary>
    public int DownSampleNum = 4;

    /// <summary>The blur's radius.</summary>
    public float BlurSpreadSize = 3;

    public int BlurIterations = 1;

    /// <summary>The spread for which the buffers were built.</summary>
    float _fPreSpeed;

    CommandBuffer? m_CommandBuffer;
    Camera? m_ThisCamera;
    RenderTexture? m_SourceBuffer, m_TempBuffer, m_TempBuffer2;
    int m_ScreenWidth, m_ScreenHeight;
    bool m_Inited;

    protected override void StartStep()
    {
        m_ScreenWidth = Screen.Width;
        m_ScreenHeight = Screen.Height;
        m_ThisCamera = Get<Camera>();
        if (!m_BlurMaterial || !m_ThisCamera) return;
        m_CommandBuffer = new() { Name = nameof(SyncBlur) };
        m_ThisCamera.AddCommandBuffer(m_CommandBuffer);
        Build(m_BlurMaterial);
        m_Inited = true;
    }

    // The late step, so that a change by a cutscene shows in the same frame.
    protected override void LateStep()
    {
        if (!m_Inited || !m_BlurMaterial) Enabled = false;
        else if (BlurSpreadSize != _fPreSpeed || !IsFed) Build(m_BlurMaterial);
    }

    protected override void EnableStep()
    {
        if (m_ThisCamera && m_CommandBuffer is not null) m_ThisCamera.AddCommandBuffer(m_CommandBuffer);
    }

    protected override void DisableStep()
    {
        if (m_ThisCamera && m_CommandBuffer is not null) m_ThisCamera.RemoveCommandBuffer(m_CommandBuffer);
    }

    protected override void DestroyStep() => ReleaseBuffers();

    /// <summary>Whether the camera of the backdrop, which may have been replaced, draws into the source texture.</summary>
    bool IsFed => m_BackLayerCamera && m_BackLayerCamera.TargetTexture == m_SourceBuffer;

    void Build(Material blur)
    {
        _fPreSpeed = BlurSpreadSize;
        BuildBuffers(blur);
        Record(m_CommandBuffer!, blur);
    }

    void BuildBuffers(Material blur)
    {
        ReleaseBuffers();
        var divisor = 1 << DownSampleNum;
        m_SourceBuffer = Take("SyncBlur");
        // A texture that was returned to the pool is treated as another one, so it is assigned each time.
        if (m_BackLayerCamera) m_BackLayerCamera.TargetTexture = m_SourceBuffer;
        m_TempBuffer = Take("SyncBlur_Temp");
        m_TempBuffer2 = Take("SyncBlur_Temp2");

        blur.SetFloat(s_blurSize, BlurSpreadSize / divisor);
        if (isLowLOD) blur.DisableKeyword(FastKeyword);
        else blur.EnableKeyword(FastKeyword);

        RenderTexture Take(string name)
        {
            var texture = RenderTexture.GetTemporary(m_ScreenWidth / divisor, m_ScreenHeight / divisor, DepthBits);
            texture.Name = name;
            return texture;
        }
    }

    void Record(CommandBuffer commands, Material blur)
    {
        commands.Clear();
        if (!m_BackLayerCamera) return;
        commands.Blit(m_SourceBuffer, m_TempBuffer2, blur, Across);
        for (var i = 1; i <= BlurIterations; i++)
        {
            commands.Blit(m_TempBuffer2, m_TempBuffer, blur, Down);
            commands.Blit(m_TempBuffer, i < BlurIterations ? m_TempBuffer2 : null, blur, Across);
        }
    }

    void ReleaseBuffers()
    {
        RenderTexture.ReleaseTemporary(m_SourceBuffer);
        RenderTexture.ReleaseTemporary(m_TempBuffer);
        RenderTexture.ReleaseTemporary(m_TempBuffer2);
        m_SourceBuffer = m_TempBuffer = m_TempBuffer2 = null;
    }
}
