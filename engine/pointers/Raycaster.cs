using System.Collections.Generic;

namespace Engine.Pointers;

/// <summary>Finds what lies under a point of the screen.</summary>
public abstract class Raycaster : UIComponent
{
    /// <summary>Adds what it finds, from front to back.</summary>
    public abstract void Find(Vector2 screenPoint, List<PointerHit> hits);
}
