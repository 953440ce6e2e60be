using System;
using System.Collections.Generic;
using Engine;

namespace KZ;

/// <summary>A level event's view that offers several options, of which the player drags one.</summary>
public sealed class UIDragButton : UIBaseView
{
    public UIBaseList btnList = null!;

    List<SDLevelDragButton>? _dragButtonList;
    Action<SDLevelDragButton>? _dragDelegate;

    /// <summary>The callback gets the option that was dragged.</summary>
    public void Set(List<SDLevelDragButton>? dragButtonList, Action<SDLevelDragButton>? dragCallback)
    {
        _dragButtonList = dragButtonList;
        _dragDelegate = dragCallback;
        UpdateView();
    }

    /// <summary>Sent by the cells.</summary>
    [Message]
    public void DragButton(object? value)
    {
        if (value is SDLevelDragButton option) _dragDelegate?.Invoke(option);
    }

    protected override void UpdateView()
    {
        base.UpdateView();
        if (_dragButtonList is { Count: > 0 }) btnList.datas = [.. _dragButtonList];
    }
}
