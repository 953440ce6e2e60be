using System;
using Engine.Events;
using static Engine.RectTransform;

namespace Engine.UI;

public partial class ScrollView
{
    readonly ScrollBarRoom _bars = new();

    [Saved] public ScrollBar? HorizontalBar { get; set => ChangeBar(ref field, value); }
    [Saved] public ScrollBar? VerticalBar { get; set => ChangeBar(ref field, value); }
    [Saved] public BarVisibility HorizontalBarVisibility { get; set => Change(ref field, value); }
    [Saved] public BarVisibility VerticalBarVisibility { get; set => Change(ref field, value); }

    /// <summary>The gap between the view and a bar.</summary>
    [Saved] public float HorizontalBarSpacing { get; set => Change(ref field, value); }
    [Saved] public float VerticalBarSpacing { get; set => Change(ref field, value); }

    ScrollBarRoom.Bar HorizontalSettings => new(HorizontalBar, HorizontalBarVisibility, HorizontalBarSpacing);
    ScrollBarRoom.Bar VerticalSettings => new(VerticalBar, VerticalBarVisibility, VerticalBarSpacing);

    public void SetWidths() => _bars.SetWidths(Content);
    public void SetHeights() => _bars.SetHeights(Content);

    void ReadBars() => _bars.Read(RectTransform, View, HorizontalSettings, VerticalSettings);

    void ShowBars()
    {
        ScrollBarRoom.Show(VerticalSettings, ScrollBarRoom.IsNeeded(_now.View, _now.Content, Axis.Vertical));
        ScrollBarRoom.Show(HorizontalSettings, ScrollBarRoom.IsNeeded(_now.View, _now.Content, Axis.Horizontal));
    }

    /// <summary>Doesn't raise the bars' events, which would snap pulled content back at once.</summary>
    void WriteBars(Vector2 pulled)
    {
        ScrollBarRoom.Write(HorizontalBar, SeenShare(_now.View.width, _now.Content.width, pulled.x), HorizontalNormalizedPosition);
        ScrollBarRoom.Write(VerticalBar, SeenShare(_now.View.height, _now.Content.height, pulled.y), VerticalNormalizedPosition);
    }

    static float SeenShare(float view, float content, float pulled) => content > 0 ? (view - MathF.Abs(pulled)) / content : 1;

    void ChangeBar(ref ScrollBar? bar, ScrollBar? value)
    {
        if (IsOn) ListenToBars(false);
        Change(ref bar, value);
        if (IsOn) ListenToBars(true);
    }

    void ListenToBars(bool listens)
    {
        if (HorizontalBar) Listen(HorizontalBar, MoveHorizontally, listens);
        if (VerticalBar) Listen(VerticalBar, MoveVertically, listens);

        static void Listen(ScrollBar bar, EventAction<float> listener, bool listens)
        {
            if (listens) bar.Changed.Add(listener);
            else bar.Changed.Remove(listener);
        }
    }

    void MoveHorizontally(float place) => HorizontalNormalizedPosition = place;
    void MoveVertically(float place) => VerticalNormalizedPosition = place;
}
