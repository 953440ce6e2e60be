using Engine;

namespace EmojiUI;

/// <summary>Draws the pictures of all labels of a canvas together, over everything else below the manager.</summary>
sealed class EmojiRenderGroup(InlineManager manager) : EmojiRender(manager)
{
    readonly InlineManager _manager = manager;

    public override EmojiRenderType renderType => EmojiRenderType.RenderGroup;

    /// <summary>The manager, or for labels on a nested canvas that canvas.</summary>
    protected override Component? OwnerOf(InlineText text)
    {
        var canvas = text.Canvas;
        return canvas && canvas.Transform.IsBelow(_manager.Transform) ? canvas : _manager;
    }
}
