using Engine;
using Veltra.Framework;

namespace Veltra;

/// <summary>
/// Base of the effects that change the finished picture of the camera beside them. Each draws by itself, unless the chain mode is on and
/// it has left the compatible mode: then a <see cref="ScreenRenderer"/> runs all effects of the camera.
/// </summary>
public abstract partial class ScreenEffect : ScriptComponent, IImageEffect
{
    public bool m_CompatibleMode = true;

    [Saved("shader")] Shader? _shader;

    private protected Material? m_Material;

    /// <summary>The result of the latest <see cref="CheckResources"/>; null until it is needed, and after a clean-up.</summary>
    bool? _isUsable;

    bool IImageEffect.HasEffect => m_CompatibleMode && (_isUsable ??= CheckResources());

    void IImageEffect.DrawEffect(RenderTexture source, RenderTexture? destination) => DoScreenEffect(source, destination, null);

    /// <summary>Called before the camera collects what it sees, in chain mode only.</summary>
    public virtual void ApplyCamera(Camera camera) { }

    /// <summary>Called after the effect has drawn, in chain mode only.</summary>
    public virtual void RestoreCamera(Camera camera) { }

    /// <summary>Makes the material. False, with an error in the log, when the effect can't draw.</summary>
    public virtual bool CheckResources()
    {
        if (!_shader)
        {
            Develop.LogError($"Missing shader in {this}. Shader must be set in editor-time. Entity={GOUtil.GetAllPath(Object)}");
            return false;
        }
        if (!_shader.IsSupported)
        {
            Develop.LogError($"Shader is not supported in {_shader.Name}");
            return false;
        }
        if (!m_Material) m_Material = new(_shader);
        return true;
    }

    public virtual bool Initialize() => true;

    public virtual void CleanUp()
    {
        SceneObject.DestroyNow(m_Material);
        m_Material = null;
        _isUsable = null;
    }

    /// <summary>Whether the effect turns colours brighter than white into ordinary ones.</summary>
    public virtual bool IsHDRtoLDR() => false;

    public virtual bool IsNeedDepthTexture() => false;

    public virtual bool IsEffectAwaken() => true;

    /// <summary>Whether the effect draws into its source.</summary>
    public virtual bool IsSelfDestination() => false;

    /// <param name="destination">Null for the camera's viewport on its target or, in chain mode, for the screen.</param>
    /// <param name="camera">Null outside the chain mode.</param>
    public abstract void DoScreenEffect(RenderTexture source, RenderTexture? destination, Camera? camera);

    protected override void DestroyStep() => CleanUp();
}
