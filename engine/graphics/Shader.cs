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

    /// <summary>What its file says, or that of the one which is drawn in its place. Setting another one, as for every loaded asset, changes nothing.</summary>
    public override string Name { get => _failed ? ShaderLibrary.ErrorName : KnownName; set => LastName = value; }
    /// <summary>The name by which it is found, whatever becomes of it.</summary>
    internal string KnownName { get; private set; } = "";

    /// <summary>Where faults are told to be.</summary>
    internal string File { get; private set; } = "";

    internal ShaderSource Source => _source;

    /// <summary>Values that every shader gets which nobody gives others: no block, no material and no default of its own.</summary>
    public static PropertyBlock Globals { get; } = new();

    /// <summary>Stored only: how much detail shaders may have.</summary>
    public static int DetailLimit { get; set; } = int.MaxValue;

    static Shader() => Game.Ended += static () =>
    {
        Globals.Clear();
        DetailLimit = int.MaxValue;
    };

    /// <summary>None when there is no shader of exactly that name.</summary>
    public static Shader? Find(string name) => ShaderLibrary.Find(name);

    /// <summary>The number of a property's name, which saves looking it up each time.</summary>
    public static int IdOf(string property) => (PropertyId)property;

    /// <summary>The passes that there are. Their numbers may have gaps.</summary>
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

    /// <summary>Those with which something is drawn that has this material, or none.</summary>
    internal static ReadOnlySpan<int> PassesOf(Material? material) => (material ? material.Shader : Error).Passes;

    internal bool HasPass(int pass) => (uint)pass < ShaderSource.MostPasses && _source.Passes[pass] is not null;

    internal ulong KeywordBit(string keyword) => _source.Keywords.IndexOf(keyword) is >= 0 and var bit ? 1ul << bit : 0;

    void IPackedAsset.Load(in AssetData data)
    {
        Read(data.Path, Encoding.UTF8.GetString(data.Bytes.Span));
        ShaderLibrary.Add(this);
    }

    /// <summary>A file with a fault gives a shader that draws as <c>Engine/Error</c>.</summary>
    internal void Read(string file, string text)
    {
        (File, KnownName) = (file, ShaderSource.NameIn(text));
        try { _source = ShaderSource.Read(text); }
        catch (ShaderException e)
        {
            _source = Error._source;
            Fail(e.Line, e.Message);
        }
        _passes = [.. Enumerable.Range(0, ShaderSource.MostPasses).Where(HasPass)];
    }
}
