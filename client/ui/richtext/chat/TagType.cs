namespace EmojiText;

/// <summary>The number with which a tag of a chat message begins. Only icons and links are converted.</summary>
public enum TagType { icon = 1, emoji, button, hyperlink }
