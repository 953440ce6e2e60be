using Engine.Pointers;

namespace Engine.UI;

/// <summary>Shows what hangs below its object only inside its rectangle. Nested ones show what lies inside all. The rectangle is cut along the axes of the scene, so one that is turned takes a <see cref="Mask"/>.</summary>
public sealed class RectMask : UIComponent
{
    protected override void EnableStep() => CanvasList.Of(Owner)?.MarkTree();
    protected override void DisableStep() => CanvasList.Of(Owner)?.MarkTree();
}
