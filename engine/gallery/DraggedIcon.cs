using Engine.Pointers;
using Engine.UI;

namespace Engine;

/// <summary>Follows the pointer that drags it, and returns to its place on release unless <see cref="StayOn"/> was called.</summary>
public sealed class DraggedIcon : UIComponent, IBeginDrag, IDrag, IEndDrag
{
    Vector3 _home;

    /// <summary>To be called by what it is dropped on.</summary>
    [Message]
    public void StayOn(SceneObject place) => Transform.Position = _home = place.Transform.Position;

    public void OnBeginDrag(PointerData data)
    {
        _home = Transform.Position;
        // Lets the pointer through, so that the element beneath gets the drop.
        Get<Graphic>()!.CatchesPointer = false;
        Transform.SiblingIndex = int.MaxValue;
    }

    public void OnDrag(PointerData data)
    {
        if (RectTools.ToWorldPoint(RectTransform, data.Position, data.PressCamera, out var place)) Transform.Position = place;
    }

    public void OnEndDrag(PointerData data)
    {
        Get<Graphic>()!.CatchesPointer = true;
        Transform.Position = _home;
    }
}
