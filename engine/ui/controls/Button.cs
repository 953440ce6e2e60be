using Engine.Events;
using Engine.Pointers;

namespace Engine.UI;

/// <summary>Raises <see cref="Clicked"/> on a click, however long it was held.</summary>
public class Button : Selectable, IPointerClick
{
    public class ClickEvent : WiredEvent;

    [Saved] public ClickEvent Clicked { get; set; } = new();

    public virtual void OnPointerClick(PointerData data)
    {
        if (Accepts(data)) Clicked.Invoke();
    }
}
