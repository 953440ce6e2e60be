using System;
using Engine.Pointers;
using Engine.UI;

namespace KZ;

/// <summary>
/// Pages with a toggle for each. The toggle of the current page is on, and switching on another scrolls to its page.
/// </summary>
public sealed class UITabPage : UIScrollPage
{
    /// <summary>In the order of the pages.</summary>
    public Toggle[] toggles = [];

    /// <summary>Shows a page at once, but ignores the first one.</summary>
    public void SetTab(int index)
    {
        if (!HasTab(index)) return;
        toggles[index].Value = true;
        base.SetPage(index);
    }

    /// <summary>Ignores the first page.</summary>
    public void ScrollToTab(int index)
    {
        if (!HasTab(index)) return;
        toggles[index].Value = true;
        base.ScrollToPage(index);
    }

    /// <summary>Ignores the first page. The callback runs when the scrolling begins.</summary>
    public void ScrollToTab(int index, float delay, Action? callback)
    {
        if (HasTab(index)) CallAfter(delay, "UITabPage_ScrollToTab", () => ScrollToTab(index), callback);
    }

    /// <summary>Does nothing: the toggles choose the page.</summary>
    public override void SetPage(int index) { }

    /// <inheritdoc cref="SetPage"/>
    public override void ScrollToPage(int index) { }

    /// <inheritdoc cref="SetPage"/>
    public override void ScrollToPage(int index, float delay, Action? callback) { }

    public override void OnEndDrag(PointerData data)
    {
        base.OnEndDrag(data);
        if (currentPageIndex < toggles.Length) toggles[currentPageIndex].Value = true;
    }

    protected override void CreateStep()
    {
        base.CreateStep();
        foreach (var toggle in toggles) toggle.Changed.Add(OnTabChange);
    }

    void OnTabChange(bool value)
    {
        var index = value ? Array.FindIndex(toggles, toggle => toggle.Value) : -1;
        if (HasPage(index)) base.ScrollToPage(index);
    }

    bool HasTab(int index) => index >= 1 && index < toggles.Length && HasPage(index);
}
