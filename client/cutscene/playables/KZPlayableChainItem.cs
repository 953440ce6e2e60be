namespace KZ;

/// <summary>A chain of clips under the name by which it is asked for.</summary>
public sealed class KZPlayableChainItem
{
    public KZChainClipStruct itemContent = new();
    public string chainName = "default";
    public int index;
}
