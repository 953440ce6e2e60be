using System.Linq;

namespace Engine;

public sealed partial class Material
{
    /// <summary>A named float as material files list it. The classes below do the same for the other kinds of value.</summary>
    internal sealed class Number
    {
        public string name = "";
        public float value;
    }

    internal sealed class Tint
    {
        public string name = "";
        public Color value;
    }

    internal sealed class Numbers
    {
        public string name = "";
        public Vector4 value;
    }

    /// <summary>An array of vectors, or the columns of a matrix.</summary>
    internal sealed class Row
    {
        public string name = "";
        public Vector4[] values = [];
    }

    internal sealed class Picture
    {
        public string name = "";
        public Texture? texture;
        public Vector2 scale = new(1, 1), offset;
    }

    [Saved("shader")] string _shaderName = "";

    /// <summary>A shader that comes from the content, by its file.</summary>
    [Saved("shaderFile")] Shader? _shaderAsset;

    /// <summary>Whether the missing shader has been logged.</summary>
    bool _missed;

    [Saved("queue")] int _savedQueue = -1;
    [Saved("keywords")] string[] _savedKeywords = [];
    [Saved("floats")] Number[] _floats = [];
    [Saved("colors")] Tint[] _colors = [];
    [Saved("vectors")] Numbers[] _vectors = [];
    [Saved("arrays")] Row[] _arrays = [];
    [Saved("textures")] Picture[] _textures = [];

    void IPackedAsset.Load(in AssetData data) => TreeReader.Fill(this, data);

    void ISavedHooks.BeforeSave()
    {
        if (_shader)
        {
            _shaderName = _shader.KnownName;
            _shaderAsset = _shader;
        }
        _savedQueue = _queue;
        _savedKeywords = [.. _keywords];
        // Floats and colours are saved as vectors.
        _floats = [];
        _colors = [];
        var all = _values.All;
        _vectors = [.. all.Where(v => v.Numbers.Length == 1)
            .Select(v => new Numbers { name = v.Id.ToString(), value = v.Numbers.Span[0] })];
        _arrays = [.. all.Where(v => v.Numbers.Length > 1)
            .Select(v => new Row { name = v.Id.ToString(), values = v.Numbers.ToArray() })];
        _textures = [.. all.Where(v => v.Texture).Select(v => new Picture
        {
            name = v.Id.ToString(),
            texture = v.Texture,
            scale = GetTextureScale(v.Id),
            offset = GetTextureOffset(v.Id),
        })];
    }

    void ISavedHooks.AfterLoad()
    {
        _queue = _savedQueue;
        foreach (var keyword in _savedKeywords) EnableKeyword(keyword);
        foreach (var v in _floats) SetFloat(v.name, v.value);
        foreach (var v in _colors) SetColor(v.name, v.value);
        foreach (var v in _vectors) SetVector(v.name, v.value);
        foreach (var v in _arrays) SetVectors(v.name, v.values);
        foreach (var v in _textures)
        {
            PropertyId id = v.name;
            SetTexture(id, v.texture);
            SetVector(id.Placement, new(v.scale.x, v.scale.y, v.offset.x, v.offset.y));
        }
    }

    /// <summary>Retried at every use until the shader is found, since its bundle may be loaded later.</summary>
    Shader? FindShader()
    {
        if (_shaderAsset) return _shader = _shaderAsset;
        if (_shaderName.Length == 0) return null;
        _shader = Shader.Find(_shaderName);
        if (!_shader && !_missed) Log.Error($"{LastName}: there is no shader \"{_shaderName}\"");
        _missed = !_shader;
        return _shader;
    }
}
