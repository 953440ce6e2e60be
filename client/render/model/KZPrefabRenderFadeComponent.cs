using Engine;

namespace KZ;

/// <summary>Fades a node of a model out, and deactivates it when it is gone.</summary>
public sealed class KZPrefabRenderFadeComponent : ScriptComponent
{
    /// <summary>Has no effect.</summary>
    public Material?[] m_aCharMaterials = [];

    [Saved] Renderer?[] _lAllRenderer = [];

    readonly int _alphaPropertyId = Shader.IdOf("_AlphaScale");
    readonly PropertyBlock m_MaterialProperty = new();
    RenderFadeMode _curFadeMode;

    /// <summary>How long the fade takes, and how long it has run.</summary>
    float _fadeTime, _fadeDuration;

    /// <summary>Nothing is copied: the fade goes through a property block and changes no material.</summary>
    public void UsingUniqueMaterial() { }

    /// <summary>Does nothing while the object is inactive.</summary>
    public void StartFade(RenderFadeMode mode, float seconds)
    {
        if (!Object.ActiveInScene) return;
        _curFadeMode = mode;
        _fadeTime = seconds;
        _fadeDuration = 0;
    }

    public void ResetDisplay()
    {
        _curFadeMode = RenderFadeMode.None;
        SetProperty(_alphaPropertyId, 1);
        Object.SetActive(true);
    }

    public void SetProperty(int propertyId, float value) =>
        ModelRenderers.Write(this, _lAllRenderer, m_MaterialProperty, propertyId, value);

    public void Test() => StartFade(RenderFadeMode.Default, 2);

    protected override void FrameStep()
    {
        if (_curFadeMode != RenderFadeMode.Default) return;
        _fadeDuration += Time.Delta;
        var alpha = _fadeDuration < _fadeTime ? 1 - _fadeDuration / _fadeTime : 0;
        SetProperty(_alphaPropertyId, alpha);
        if (alpha <= 0) Object.SetActive(false);
    }
}
