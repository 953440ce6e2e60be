using static Engine.RectTransform;

namespace Engine.UI;

/// <summary>
/// Shows the bars of a scroll view while there is something to scroll, and lets the view have their room while they are
/// hidden. For that, view and bars have to be children of the scroll view's own object.
/// </summary>
public sealed class ScrollBarRoom
{
    /// <summary>A bar with its settings.</summary>
    public readonly record struct Bar(ScrollBar? Control, ScrollView.BarVisibility Visibility, float Spacing);

    /// <summary>How much larger than its view the content may be without needing a bar.</summary>
    const float Tolerance = 0.01f;

    RectTransform? _view, _horizontal, _vertical;

    /// <summary>The height and width that shown bars take from the view; null for a bar that never yields its room.</summary>
    float? _height, _width;

    /// <summary>Whether the size of the view depends on that of the content.</summary>
    public bool GiveRoom => _height is not null || _width is not null;

    public static bool IsNeeded(Rect view, Rect content, Axis axis) => On(content.Size, axis) > On(view.Size, axis) + Tolerance;

    /// <summary>Switches a bar that may hide on or off.</summary>
    public static void Show(in Bar bar, bool needed)
    {
        if (bar.Control && bar.Visibility != ScrollView.BarVisibility.Permanent) bar.Control.Object.SetActive(needed);
    }

    /// <summary>Sets a bar's size and value without raising its event.</summary>
    public static void Write(ScrollBar? bar, float size, float place)
    {
        if (!bar) return;
        if (bar.Size != Maths.Clamp01(size)) bar.Size = size;
        bar.SetSilently(place);
    }

    /// <summary>Before the layout: reads the view, the bars and the room that they take.</summary>
    public void Read(RectTransform owner, RectTransform view, in Bar horizontal, in Bar vertical)
    {
        _view = view;
        _horizontal = horizontal.Control ? horizontal.Control.RectTransform : null;
        _vertical = vertical.Control ? vertical.Control.RectTransform : null;
        var together = IsInside(view) && (!_horizontal || IsInside(_horizontal)) && (!_vertical || IsInside(_vertical));
        _height = together && Expands(horizontal) ? _horizontal!.Rect.height + horizontal.Spacing : null;
        _width = together && Expands(vertical) ? _vertical!.Rect.width + vertical.Spacing : null;

        bool IsInside(RectTransform rect) => ReferenceEquals(rect.Parent, owner);
        static bool Expands(in Bar bar) => bar.Control && bar.Visibility == ScrollView.BarVisibility.AutoHideAndExpandViewport;
    }

    /// <summary>In the width pass: the view fills its parent, then gives room to the bars that its content needs.</summary>
    public void SetWidths(RectTransform? content)
    {
        if (!GiveRoom || !content || !_view) return;
        Stretch(_view, Axis.Horizontal, 0);
        Stretch(_view, Axis.Vertical, 0);
        LayoutRebuild.Now(content);
        if (_width is { } width && IsNeeded(content, Axis.Vertical))
        {
            Stretch(_view, Axis.Horizontal, width);
            LayoutRebuild.Now(content);
        }
        if (_height is { } height && IsNeeded(content, Axis.Horizontal)) Stretch(_view, Axis.Vertical, height);
        // The horizontal bar may just have made the view too low for the content.
        if (_width is { } late && IsNeeded(content, Axis.Vertical)) Stretch(_view, Axis.Horizontal, late);
    }

    /// <summary>In the height pass: each bar leaves the corner to the other one.</summary>
    public void SetHeights(RectTransform? content)
    {
        if (!content || !_view) return;
        if (_width is { } width && _horizontal) Stretch(_horizontal, Axis.Horizontal, IsNeeded(content, Axis.Vertical) ? width : 0);
        if (_height is { } height && _vertical) Stretch(_vertical, Axis.Vertical, IsNeeded(content, Axis.Horizontal) ? height : 0);
    }

    bool IsNeeded(RectTransform content, Axis axis) => IsNeeded(_view!.Rect, ScrollMotion.BoxOf(content, _view), axis);

    static void Stretch(RectTransform rect, Axis axis, float less) => rect.Put(axis, 0, 1, -less, 0, true);
}
