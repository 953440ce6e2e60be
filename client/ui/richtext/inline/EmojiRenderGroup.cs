using Engine;

namespace EmojiUI;

/// <summary>Draws the pictures of all labels of a canvas together, over everything else on it.</summary>
sealed class EmojiRenderGroup(InlineManager manager) : EmojiRender(manager)
{
    public override EmojiRenderType renderType => EmojiRenderType.RenderGroup;

    protected override Component? OwnerOf(InlineText text) => text.Canvas;
}
