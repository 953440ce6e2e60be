namespace KZ;

/// <summary>A named chain of clips.</summary>
public sealed class KZPlayableChainItem
{
    public KZChainClipStruct itemContent = new();
    public string chainName = "default";
    public int index;
}
