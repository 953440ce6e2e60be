namespace EmojiUI;

/// <summary>What shares one mesh: the pictures of a canvas, or those of each label.</summary>
public enum EmojiRenderType { RenderGroup, RenderUnit, RenderBoth }
