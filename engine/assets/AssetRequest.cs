using System.Collections.Generic;

namespace Engine;

/// <summary>The asynchronous load of an asset and of the assets that it refers to.</summary>
public sealed class AssetRequest : LoadRequest
{
    readonly PackedAsset? _wanted;
    readonly List<PackedAsset> _parts;

    internal AssetRequest(PackedAsset? wanted)
    {
        _wanted = wanted;
        _parts = wanted is null ? [] : PackedAsset.Missing([wanted]);
        foreach (var part in _parts) part.Read();
    }

    /// <summary>Null until the request is done, and when there is no such asset.</summary>
    public EngineObject? Asset { get; private set; }

    private protected override bool IsRead => _parts.TrueForAll(static p => p.IsRead);

    protected override void FinishNow() => Asset = _wanted?.Load();
}
