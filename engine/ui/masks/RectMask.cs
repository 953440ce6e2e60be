using Engine.Pointers;

namespace Engine.UI;

/// <summary>
/// Clips the graphics below its object to its rectangle; nested ones clip to their intersection. Clipping follows the world's axes, so
/// a rotated rectangle needs a <see cref="Mask"/>.
/// </summary>
public sealed class RectMask : UIComponent
{
    protected override void EnableStep() => CanvasList.Of(Owner)?.MarkTree();
    protected override void DisableStep() => CanvasList.Of(Owner)?.MarkTree();
}
