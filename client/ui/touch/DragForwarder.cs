using System.Collections.Generic;
using Engine;
using Engine.Pointers;
using Engine.UI;

namespace KZ;

/// <summary>
/// Forwards drags that a component has received to a scroll view, usually that of the list in which the component lies. The owner
/// calls <see cref="Stop"/> in its disable step: a disabled component gets no drag end, and the list would never be released.
/// </summary>
sealed class DragForwarder
{
    ScrollView? _view;

    /// <summary>The pointers for which the view still has to get its drag end.</summary>
    readonly List<PointerData> _pointers = [];

    public void Begin(ScrollView? view, PointerData data)
    {
        if (Take(view, data)) _view!.OnBeginDrag(data);
    }

    /// <summary>Works without a <see cref="Begin"/>, since a scroll view begins by itself with its first drag event.</summary>
    public void Drag(ScrollView? view, PointerData data)
    {
        if (Take(view, data)) _view!.OnDrag(data);
    }

    public void End(PointerData data)
    {
        if (_pointers.Remove(data) && _view) _view.OnEndDrag(data);
    }

    /// <summary>Ends what has been forwarded, for instance because another view takes the drag over.</summary>
    public void Stop()
    {
        while (_pointers.Count > 0) End(_pointers[^1]);
    }

    bool Take(ScrollView? view, PointerData data)
    {
        if (_view != view) Stop();
        _view = view;
        if (!view) return false;
        // A button on the same object would otherwise be clicked after it has scrolled its list.
        data.CanClick = false;
        if (!_pointers.Contains(data)) _pointers.Add(data);
        return true;
    }
}
