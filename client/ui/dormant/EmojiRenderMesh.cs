namespace EmojiUI;

/// <summary>The kinds of meshes that renderers of inline pictures make. Not used, since there is only one.</summary>
enum EmojiRenderMesh { Emoji }
