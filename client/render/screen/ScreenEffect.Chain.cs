using Engine;

namespace Veltra;

public abstract partial class ScreenEffect : IBeforeCull, IBeforeRender
{
    /// <summary>The layers that the camera draws only after the effects before this one.</summary>
    [Saved("overwriteCullingMask")] LayerMask _overwriteCullingMask;

    [Saved("hollowCullingMask")] LayerMask _hollowCullingMask;

    /// <summary>Added to the camera's view angle, in degrees.</summary>
    public float m_FOVOffset;

    /// <summary>The range of depths that the camera's objects get: from -1 to 1, as without the effect, when both are 0.</summary>
    public float m_DepthMinValue, m_DepthMaxValue;

    private protected Camera? m_SourceCamera;

    /// <summary>Shared by the effects of one camera. One of them, the owner, passes the camera's calls on to it.</summary>
    ScreenRenderer? m_EffectRenderer;
    bool _isRenderOwner;

    static ScreenEffect() => Game.Ended += static () => IsActivated = false;

    /// <summary>Turns the chain mode on for the effects that are enabled from now on.</summary>
    public static bool IsActivated { get; set; }

    public int OverwriteCullingMask
    {
        get => _overwriteCullingMask;
        set
        {
            _overwriteCullingMask = value;
            UpdateChain();
        }
    }

    public int HollowCullingMask
    {
        get => _hollowCullingMask;
        set
        {
            _hollowCullingMask = value;
            UpdateChain();
        }
    }

    internal ScreenRenderer? EffectRenderer => m_EffectRenderer;

    /// <summary>The first enabled effect beside a camera.</summary>
    public static ScreenEffect? GetFirstActiveComponent(Camera? camera)
    {
        if (!camera || !camera.Object.ActiveInScene) return null;
        foreach (var effect in camera.Object.GetAll<ScreenEffect>())
            if (effect.Enabled) return effect;
        return null;
    }

    public static void UpdateActiveComponents(Camera? camera)
    {
        var effect = GetFirstActiveComponent(camera);
        if (effect) effect.UpdateChain();
    }

    void IBeforeCull.OnBeforeCull()
    {
        if (_isRenderOwner) m_EffectRenderer!.OnBeforeCull();
    }

    void IBeforeRender.OnBeforeRender()
    {
        if (_isRenderOwner) m_EffectRenderer!.OnBeforeRender();
    }

    protected override void EnableStep()
    {
        if (!IsActivated) return;
        if (!SystemInfo.SupportsImageEffects)
        {
            Refuse("System doesn't support image effect or render texture : ");
            return;
        }
        _isUsable = CheckResources();
        if (_isUsable == false)
        {
            Refuse("Screen Failed to check resources : ");
            return;
        }
        if (!Initialize())
        {
            Refuse("Failed to initialize screen component! Disable flag!!! : ");
            return;
        }
        m_SourceCamera = Get<Camera>();
        if (!m_CompatibleMode) JoinChain();
    }

    protected override void FrameStep()
    {
        if (_isRenderOwner) m_EffectRenderer!.OnFrame();
    }

    protected override void DisableStep()
    {
        if (m_EffectRenderer is not null) LeaveChain(m_EffectRenderer);
        if (!IsActivated) return;
        CleanUp();
        m_SourceCamera = null;
    }

    void Refuse(string reason)
    {
        Develop.LogError(reason + Name);
        Enabled = false;
    }

    void UpdateChain() => m_EffectRenderer?.UpdateActiveComponents();

    void JoinChain()
    {
        foreach (var effect in Object.GetAll<ScreenEffect>())
            m_EffectRenderer ??= effect.m_EffectRenderer;
        _isRenderOwner = m_EffectRenderer is null;
        m_EffectRenderer ??= new(m_SourceCamera);
        UpdateChain();
    }

    void LeaveChain(ScreenRenderer renderer)
    {
        m_EffectRenderer = null;
        renderer.UpdateActiveComponents();
        var next = renderer.LastEffect;
        if (_isRenderOwner && next) next._isRenderOwner = true;
        _isRenderOwner = false;
    }
}
