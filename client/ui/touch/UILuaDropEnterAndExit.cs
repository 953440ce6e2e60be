using System;
using Engine;
using Engine.Pointers;

namespace KZ;

/// <summary>
/// Tells a script when something is dragged onto its object or away from it, so that it can light up. No exit follows a drop.
/// </summary>
public sealed class UILuaDropEnterAndExit : ScriptComponent, IPointerEnter, IPointerExit
{
    /// <summary>Gets the dragged object and what a <see cref="UILuaDrop"/> would get with it.</summary>
    public Action<SceneObject, object?>? onPointerEnter;

    public Action? onPointerExit;

    public void OnPointerEnter(PointerData data)
    {
        if (KZContext.IsBeginDragGameObject && data.Dragged) onPointerEnter?.Invoke(data.Dragged, UILuaDrop.DataOf(data.Dragged));
    }

    public void OnPointerExit(PointerData data)
    {
        if (KZContext.IsBeginDragGameObject && data.Dragged) onPointerExit?.Invoke();
    }
}
