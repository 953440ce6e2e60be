using System;
using System.Collections;
using Engine;

namespace KZ;

/// <summary>Changes how a whole model looks: dissolve, transparency, depth offset and further materials.</summary>
public sealed partial class KZPrefabShaderFinderComponent : ScriptComponent
{
    public const string ShaderPropertyName_Transparency = "_VesperTransparency";
    public const string ShaderPropertyName_EffectTransparency = "_AllPower";
    public const string ShaderPropertyName_Dissolve = "_DissolveBlend";

    /// <summary>How far from their place the effects of the other slots wait.</summary>
    static readonly Vector3 OFFSET_POS_OFFSET = new(10000, 10000, 10000);

    public float fDissolvingDuration = 0.5f;

    /// <summary>Has no effect.</summary>
    public Material?[] m_aCharMaterials = [];

    /// <summary>Has no effect.</summary>
    public float _fLastPixelOffset;

    /// <summary>One effect for each stand slot. Only that of the model's slot is in sight.</summary>
    public Transform?[]? PositionedEffect;

    public float fShaderTransparency = 1;
    public Color fShaderAlbedo = Color.White;

    [Saved] Renderer?[] _lAllRenderer = [];

    readonly PropertyBlock m_MaterialProperty = new();
    Routine? _dissolving, _undissolving;

    /// <summary>The last value of the dissolve, or of its reverse, that was started last.</summary>
    float _dissolveEnd;

    KZGameBattleStandPos _prePos = KZGameBattleStandPos._E_POS_INVALID;

    /// <summary>The model's renderers; entries may be null.</summary>
    public Renderer?[] AllRenderers => _lAllRenderer;

    public Renderer?[] GetRenderers() => _lAllRenderer;

    /// <summary>Whether a dissolve that <see cref="StartDissovling"/> has started is still running.</summary>
    internal bool IsDissolving => _dissolving is { IsRunning: true };

    protected override void CreateStep()
    {
        UsingUniqueMaterial();
        SetProperty(ShaderPropertyName_Dissolve, 0f);
        if (GetFloatProperty(ShaderPropertyName_Transparency, out var transparency)) fShaderTransparency = transparency;
    }

    protected override void DisableStep()
    {
        if (_dissolving is not { IsRunning: true } && _undissolving is not { IsRunning: true }) return;
        StopDissolving();
        SetProperty(ShaderPropertyName_Dissolve, _dissolveEnd);
    }

    public void SetProperty(string name, float value) => Write(name, new Vector4(value, 0, 0, 0));
    public void SetProperty(string name, int value) => SetProperty(name, (float)value);
    public void SetProperty(string name, Color value) => Write(name, value);

    /// <summary>The value in the first material that has the property. What <c>SetProperty</c> has written isn't seen.</summary>
    public bool GetFloatProperty(string name, out float value)
    {
        foreach (var renderer in _lAllRenderer)
        {
            if (!ModelRenderers.Check(this, renderer)) continue;
            var material = renderer.SharedMaterial;
            if (!material || !material.Has(name)) continue;
            value = material.GetFloat(name);
            return true;
        }
        value = 0;
        return false;
    }

    public float GetTransparency() => fShaderTransparency;

    /// <param name="value">1 is opaque.</param>
    public void SetTransparency(float value)
    {
        fShaderTransparency = value;
        SetProperty(ShaderPropertyName_Transparency, value);
        SetProperty(ShaderPropertyName_EffectTransparency, value);
    }

    public Color GetAlbedo() => fShaderAlbedo;

    /// <summary>Only stores the colour; no material is written.</summary>
    public void SetAlbedo(Color color) => fShaderAlbedo = color;

    /// <summary>Does nothing while a dissolve runs.</summary>
    public void StartDissovling()
    {
        if (!IsDissolving) _dissolving = Run(Blend(0, 1));
    }

    public void StartUnDissovling()
    {
        Stop(_undissolving);
        _undissolving = Run(Blend(1, 0));
    }

    /// <summary>Makes the model whole again, also in the middle of a dissolve.</summary>
    public void ResetShaders()
    {
        StopDissolving();
        SetProperty(ShaderPropertyName_Dissolve, 0);
        SetProperty(ShaderPropertyName_Transparency, fShaderTransparency);
    }

    public void SetPixelDepthOffset(float value, KZGameBattleStandPos slot)
    {
        SetProperty("_PixelDepthOffset", value);
        RefreshEffectOffset(slot);
    }

    /// <summary>Brings the slot's effect to its place and parks the others out of sight.</summary>
    public void RefreshEffectOffset(KZGameBattleStandPos slot)
    {
        if (PositionedEffect is not { } effects || slot < 0 || (int)slot >= effects.Length || slot == _prePos) return;
        for (var i = 0; i < effects.Length; i++)
            if (_prePos == KZGameBattleStandPos._E_POS_INVALID || i == (int)_prePos) Move(effects[i], OFFSET_POS_OFFSET);
        _prePos = slot;
        Move(effects[(int)slot], -OFFSET_POS_OFFSET);

        static void Move(Transform? effect, Vector3 by)
        {
            if (effect) effect.Position += by;
        }
    }

    IEnumerator Blend(float from, float to)
    {
        _dissolveEnd = to;
        for (var seconds = 0f; seconds < fDissolvingDuration; seconds += AppHelper.deltaTime)
        {
            SetProperty(ShaderPropertyName_Dissolve, Maths.Lerp(from, to, seconds / fDissolvingDuration));
            yield return Wait.FrameEnd;
        }
        SetProperty(ShaderPropertyName_Dissolve, to);
    }

    void StopDissolving()
    {
        Stop(_dissolving);
        Stop(_undissolving);
    }

    void Write(string name, Vector4 value)
    {
        try
        {
            ModelRenderers.Write(this, _lAllRenderer, m_MaterialProperty, name, value);
        }
        catch (Exception e)
        {
            Logger.LogErr(e.ToString());
        }
    }
}
