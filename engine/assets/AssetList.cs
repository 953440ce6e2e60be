namespace Engine;

/// <summary>Keeps assets together that are loaded as one.</summary>
public sealed class AssetList : DataAsset
{
    [Saved] public EngineObject?[] Assets { get; set; } = [];
}
