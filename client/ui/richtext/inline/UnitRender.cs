using Engine;

namespace EmojiUI;

/// <summary>Draws the pictures of each label by themselves, directly over its text.</summary>
sealed class UnitRender(InlineManager manager) : EmojiRender(manager)
{
    public override EmojiRenderType renderType => EmojiRenderType.RenderUnit;

    protected override Component OwnerOf(InlineText text) => text;
}
