using System;

namespace Engine.UI;

public partial class ScrollView
{
    [Saved] public ScrollBar? HorizontalBar { get; set => ChangeBar(ref field, value); }
    [Saved] public ScrollBar? VerticalBar { get; set => ChangeBar(ref field, value); }
    [Saved] public BarVisibility HorizontalBarVisibility { get; set => Change(ref field, value); }
    [Saved] public BarVisibility VerticalBarVisibility { get; set => Change(ref field, value); }

    /// <summary>The gap between the view and a bar.</summary>
    [Saved] public float HorizontalBarSpacing { get; set => Change(ref field, value); }
    [Saved] public float VerticalBarSpacing { get; set => Change(ref field, value); }

    protected override ScrollBarRoom.Bar HorizontalSettings => new(HorizontalBar, HorizontalBarVisibility, HorizontalBarSpacing);
    protected override ScrollBarRoom.Bar VerticalSettings => new(VerticalBar, VerticalBarVisibility, VerticalBarSpacing);

    /// <summary>Doesn't raise the bars' events, which would snap pulled content back at once.</summary>
    void WriteBars(Vector2 pulled)
    {
        ScrollBarRoom.Write(HorizontalBar, SeenShare(_now.View.width, _now.Content.width, pulled.x), HorizontalNormalizedPosition);
        ScrollBarRoom.Write(VerticalBar, SeenShare(_now.View.height, _now.Content.height, pulled.y), VerticalNormalizedPosition);
    }

    static float SeenShare(float view, float content, float pulled) => content > 0 ? (view - MathF.Abs(pulled)) / content : 1;
}
