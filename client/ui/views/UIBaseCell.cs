using System;
using Engine;
using Veltra.Framework;

namespace KZ;

/// <summary>A view of one item of a list.</summary>
public class UIBaseCell : UIBaseView
{
    protected object? _data;

    /// <summary>The item's index in its list, from 0.</summary>
    public int index { get; set; }

    /// <summary>Setting an item marks the cell for a redraw; setting null calls <see cref="OnRecycle"/> at once.</summary>
    public virtual object? data
    {
        get => _data;
        set
        {
            _data = value;
            RefreshCell();
        }
    }

    public void RefreshCell()
    {
        if (_data is null) OnRecycle();
        else InvalidView();
    }

    /// <summary>Releases what belonged to the last item, since the cell may be reused for another.</summary>
    public virtual void OnRecycle() { }

    /// <summary>How a list shows an item. An exception is logged: one cell that fails must not break its list.</summary>
    internal void Give(object? datum, int at)
    {
        index = at;
        SetSafely(datum);
    }

    /// <summary>How a list takes the item away again. The cell still knows its index while it recycles.</summary>
    internal void TakeBack()
    {
        SetSafely(null);
        index = 0;
    }

    void SetSafely(object? datum)
    {
        try { data = datum; }
        catch (Exception e) { Log.Exception(e, $"{GOUtil.GetAllPath(this ? Object : null)}: {GetType().Name}"); }
    }
}
