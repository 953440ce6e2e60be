/*
 * Looks up, for a kind of pointer event, the handler interface a component must implement and the
 * call that delivers the event. EventSystem asks IsHandledBy while it gathers receivers, then
 * calls Tell on them. EventTrigger components branch off before this lookup.
 */
using System;

namespace Engine.Pointers;

/// <summary>Maps a <see cref="TriggerKind"/> to its handler interface and method.</summary>
abstract class EventKind
{
    /// <summary>In the order of <see cref="TriggerKind"/>.</summary>
    static readonly EventKind[] s_all =
    [
        new To<IPointerEnter>(static (handler, data) => handler.OnPointerEnter(data)),
        new To<IPointerExit>(static (handler, data) => handler.OnPointerExit(data)),
        new To<IPointerDown>(static (handler, data) => handler.OnPointerDown(data)),
        new To<IPointerUp>(static (handler, data) => handler.OnPointerUp(data)),
        new To<IPointerClick>(static (handler, data) => handler.OnPointerClick(data)),
        new To<IDragPress>(static (handler, data) => handler.OnDragPress(data)),
        new To<IBeginDrag>(static (handler, data) => handler.OnBeginDrag(data)),
        new To<IDrag>(static (handler, data) => handler.OnDrag(data)),
        new To<IEndDrag>(static (handler, data) => handler.OnEndDrag(data)),
        new To<IDrop>(static (handler, data) => handler.OnDrop(data)),
        new To<IWheel>(static (handler, data) => handler.OnWheel(data)),
    ];

    /// <summary>
    /// The kind's number is the index: Drop is 9 and gets the IDrop entry. A value outside the enum
    /// throws.
    /// </summary>
    public static EventKind Of(TriggerKind kind) => s_all[(int)kind];

    public abstract bool IsHandledBy(Component component);

    public abstract void Tell(Component component, PointerData data);

    sealed class To<T>(Action<T, PointerData> call) : EventKind where T : class
    {
        public override bool IsHandledBy(Component component) => component is T;

        /// <summary>
        /// Throws unless IsHandledBy holds for the component. The cast goes through object because
        /// C# allows none directly from Component to T.
        /// </summary>
        public override void Tell(Component component, PointerData data) => call((T)(object)component, data);
    }
}
