namespace Scripting;

/// <summary>All that scripts have set up in the module: the loaded types, the options, the hooks and the defaults.</summary>
sealed class PbState
{
    public PbState() => Values = new(this);

    public PbSchema Schema { get; } = new();
    public PbOptions Options { get; } = new();
    public PbHooks DecodeHooks { get; } = new();
    public PbHooks EncodeHooks { get; } = new();
    public PbValues Values { get; }
}
