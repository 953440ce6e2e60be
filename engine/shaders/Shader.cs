using System;
using System.Linq;
using System.Text;

namespace Engine;

/// <summary>
/// How a surface or picture is drawn: properties, and passes in GLSL. It is compiled for each set of keywords when that is
/// first needed.
/// </summary>
public sealed partial class Shader : EngineObject, IPackedAsset
{
    ShaderSource _source = new();
    int[] _passes = [];

    /// <summary>
    /// The name in its file, or that of the error shader when it has a fault. The setter, which the asset loader calls, doesn't
    /// change what the getter returns.
    /// </summary>
    public override string Name { get => _failed ? ShaderLibrary.ErrorName : KnownName; set => LastName = value; }

    /// <summary>The name in its file, by which it is found even when it has a fault.</summary>
    internal string KnownName { get; private set; } = "";

    /// <summary>The file name for error messages.</summary>
    internal string File { get; private set; } = "";

    internal ShaderSource Source => _source;

    /// <summary>The values that a shader gets when neither the property block, the material nor the shader's file has one.</summary>
    public static PropertyBlock Globals { get; } = new();

    /// <summary>Stored only: how much detail shaders may have.</summary>
    public static int DetailLimit { get; set; } = int.MaxValue;

    static Shader() => Game.Ended += static () =>
    {
        Globals.Clear();
        DetailLimit = int.MaxValue;
    };

    /// <summary>Null when there is no shader of exactly that name.</summary>
    public static Shader? Find(string name) => ShaderLibrary.Find(name);

    /// <summary>The number of a property's name, which saves looking it up each time.</summary>
    public static int IdOf(string property) => (PropertyId)property;

    /// <summary>The number of passes. Their numbers may have gaps.</summary>
    public int PassCount => _passes.Length;

    /// <summary>False when it has a fault and <c>Engine/Error</c> is drawn in its place.</summary>
    public bool IsSupported => !_failed && (!Device.IsOpen || ProgramFor(_passes[0], 0, DrawKind.Mesh) is not null);

    /// <summary>Whether its file lists a property.</summary>
    public bool Has(PropertyId property)
    {
        foreach (var p in _source.Properties)
            if (p.Id == property) return true;
        return false;
    }

    internal static Shader Error => ShaderLibrary.Error;

    /// <summary>The numbers of the passes that there are.</summary>
    internal ReadOnlySpan<int> Passes => _passes;

    /// <summary>The passes of a material's shader; for null, those of the error shader.</summary>
    internal static ReadOnlySpan<int> PassesOf(Material? material) => (material ? material.Shader : Error).Passes;

    internal bool HasPass(int pass) => (uint)pass < ShaderSource.MostPasses && _source.Passes[pass] is not null;

    /// <summary>The keyword's bit in a variant's mask; 0 for one that the shader doesn't declare.</summary>
    internal ulong KeywordBit(string keyword)
    {
        var index = _source.Keywords.IndexOf(keyword);
        return index >= 0 ? 1ul << index : 0;
    }

    void IPackedAsset.Load(in AssetData data)
    {
        Read(data.Path, Encoding.UTF8.GetString(data.Bytes.Span));
        ShaderLibrary.Add(this);
    }

    /// <summary>A file with a fault gives a shader that draws as <c>Engine/Error</c>.</summary>
    internal void Read(string file, string text)
    {
        File = file;
        KnownName = ShaderSource.NameIn(text);
        try { _source = ShaderSource.Read(text); }
        catch (ShaderException e)
        {
            _source = Error._source;
            Fail(e.Line, e.Message);
        }
        _passes = [.. Enumerable.Range(0, ShaderSource.MostPasses).Where(HasPass)];
    }
}
