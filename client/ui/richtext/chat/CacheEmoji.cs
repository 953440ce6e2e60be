namespace EmojiText;

/// <summary>An emoji. All labels share the free ones of the same key.</summary>
sealed class CacheEmoji : CacheItem
{
    public string Key = "";

    protected override string GetPoolPath => "EmojiTextPool/Emoji";
}
