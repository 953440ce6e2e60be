using System.Collections;
using Engine;
using Engine.Pointers;
using Engine.UI;

namespace KZ;

/// <summary>
/// Lets a scroll view lie inside another one that scrolls the other way. Belongs on the inner one's object. The direction in which a drag
/// begins decides which of the two it moves, and the next drag begins with the same one.
/// </summary>
public sealed class UIScrollViewLayers : ScriptComponent, IBeginDrag, IDrag, IEndDrag
{
    /// <summary>The outer scroll view.</summary>
    public ScrollView parentScrollRect = null!;

    readonly DragForwarder _toParent = new();
    ScrollView _scrollRect = null!;

    /// <summary>Whether drags go to the outer scroll view.</summary>
    bool shouldSendEvent;

    /// <summary>Whether the direction of the current drag is known or being tested.</summary>
    bool isCheckEnd;

    public void OnBeginDrag(PointerData data)
    {
        isCheckEnd = false;
        if (shouldSendEvent) _toParent.Begin(parentScrollRect, data);
    }

    public void OnDrag(PointerData data)
    {
        if (shouldSendEvent) _toParent.Drag(parentScrollRect, data);
        if (isCheckEnd) return;
        isCheckEnd = true;
        Run(CheckDirection(data, data.Position));
    }

    public void OnEndDrag(PointerData data) => _toParent.End(data);

    protected override void StartStep()
    {
        _scrollRect = Get<ScrollView>()!;
        if (!this.HasPart(_scrollRect) || !this.HasPart(parentScrollRect)) Enabled = false;
    }

    protected override void DisableStep() => _toParent.Stop();

    IEnumerator CheckDirection(PointerData data, Vector2 oldPos)
    {
        yield return new Seconds(Time.Delta);
        var way = data.Position - oldPos;
        var (along, across) = _scrollRect.Horizontal ? (way.x, way.y) : (way.y, way.x);
        shouldSendEvent = across * across > along * along;
        _scrollRect.Enabled = !shouldSendEvent;
        if (!shouldSendEvent) _toParent.Stop();
    }
}
