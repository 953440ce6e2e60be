namespace Engine;

/// <summary>A group of assets: loading the list loads them all.</summary>
public sealed class AssetList : DataAsset
{
    [Saved] public EngineObject?[] Assets { get; set; } = [];
}
