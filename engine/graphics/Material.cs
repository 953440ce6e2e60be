using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>A shader with values for its properties.</summary>
public sealed partial class Material : EngineObject, IPackedAsset, ISavedHooks
{
    static readonly PropertyId s_mainTexture = "_MainTex", s_color = "_Color";

    readonly PropertyBlock _values = new();
    readonly List<string> _keywords = [];
    Shader? _shader;
    int _queue = -1;

    /// <summary>Caches the enabled keywords as the shader's bit mask, until the keywords or the shader change.</summary>
    ulong _keywordBits;
    Shader? _bitsOf;

    /// <summary>For assets that wait for their content.</summary>
    Material() { }

    /// <summary>Without a shader it draws as <c>Engine/Error</c>.</summary>
    public Material(Shader? shader)
    {
        _shader = shader;
        if (shader) LastName = shader.Name;
    }

    public Material(Material source)
    {
        LastName = source.Name;
        CopyFrom(source);
    }

    /// <summary>Changing it keeps the values. Returns <c>Engine/Error</c> when the shader is missing.</summary>
    public Shader Shader
    {
        get => _shader || FindShader() ? _shader! : Shader.Error;
        set => _shader = value;
    }

    /// <summary>Lower ones are drawn first; the shader's own until set. From 2501 on things are treated as transparent.</summary>
    public int Queue { get => _queue >= 0 ? _queue : Shader.Source.Queue; set => _queue = value; }

    public int PassCount => Shader.PassCount;

    public Texture? MainTexture { get => GetTexture(s_mainTexture); set => SetTexture(s_mainTexture, value); }
    public Vector2 MainTextureScale { get => GetTextureScale(s_mainTexture); set => SetTextureScale(s_mainTexture, value); }
    public Vector2 MainTextureOffset { get => GetTextureOffset(s_mainTexture); set => SetTextureOffset(s_mainTexture, value); }
    public Color Color { get => GetColor(s_color); set => SetColor(s_color, value); }

    /// <summary>Whether its shader declares a property, set or not.</summary>
    public bool Has(PropertyId id) => Shader.Has(id);

    public void SetFloat(PropertyId id, float value) => _values.SetFloat(id, value);
    public void SetInt(PropertyId id, int value) => _values.SetInt(id, value);
    public void SetColor(PropertyId id, Color value) => _values.SetColor(id, value);
    public void SetVector(PropertyId id, Vector4 value) => _values.SetVector(id, value);
    public void SetMatrix(PropertyId id, Matrix4x4 value) => _values.SetMatrix(id, value);
    public void SetVectors(PropertyId id, ReadOnlySpan<Vector4> values) => _values.SetVectors(id, values);
    public void SetTexture(PropertyId id, Texture? value) => _values.SetTexture(id, value);

    public void SetTextureScale(PropertyId id, Vector2 scale)
    {
        var old = GetVector(id.Placement);
        SetVector(id.Placement, new(scale.x, scale.y, old.z, old.w));
    }

    public void SetTextureOffset(PropertyId id, Vector2 offset)
    {
        var old = GetVector(id.Placement);
        SetVector(id.Placement, new(old.x, old.y, offset.x, offset.y));
    }

    public float GetFloat(PropertyId id) => From(id).GetFloat(id);
    public int GetInt(PropertyId id) => From(id).GetInt(id);
    public Color GetColor(PropertyId id) => From(id).GetColor(id);
    public Vector4 GetVector(PropertyId id) => From(id).GetVector(id);
    public Matrix4x4 GetMatrix(PropertyId id) => From(id).GetMatrix(id);
    public Vector4[] GetVectors(PropertyId id) => From(id).GetVectors(id);
    public Texture? GetTexture(PropertyId id) => _values.GetTexture(id);

    public Vector2 GetTextureScale(PropertyId id)
    {
        var placement = GetVector(id.Placement);
        return new(placement.x, placement.y);
    }

    public Vector2 GetTextureOffset(PropertyId id)
    {
        var placement = GetVector(id.Placement);
        return new(placement.z, placement.w);
    }

    public IReadOnlyList<string> Keywords => _keywords;

    public bool IsKeywordOn(string keyword) => _keywords.Contains(keyword);

    public void EnableKeyword(string keyword)
    {
        if (_keywords.Contains(keyword)) return;
        _keywords.Add(keyword);
        _bitsOf = null;
    }

    public void DisableKeyword(string keyword)
    {
        if (_keywords.Remove(keyword)) _bitsOf = null;
    }

    /// <summary>Copies everything but the name.</summary>
    public void CopyFrom(Material source)
    {
        _shader = source._shader;
        _shaderName = source._shaderName;
        _shaderAsset = source._shaderAsset;
        _missed = source._missed;
        _queue = source._queue;
        _bitsOf = null;
        _values.CopyFrom(source._values);
        _keywords.Clear();
        _keywords.AddRange(source._keywords);
    }

    internal PropertyBlock Values => _values;

    /// <summary>The renderer whose private copy this is; null for a shared material.</summary>
    internal Renderer? Owner { get; init; }

    internal ulong KeywordsFor(Shader shader)
    {
        if (ReferenceEquals(_bitsOf, shader)) return _keywordBits;
        _keywordBits = 0;
        foreach (var keyword in _keywords) _keywordBits |= shader.KeywordBit(keyword);
        _bitsOf = shader;
        return _keywordBits;
    }

    /// <summary>The block to read a value from: the shader's defaults for a value that was never set.</summary>
    PropertyBlock From(PropertyId id) => _values.NumbersOf(id).IsEmpty ? Shader.Source.Defaults : _values;
}
