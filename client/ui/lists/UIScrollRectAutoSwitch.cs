using Engine;
using Engine.Pointers;
using Engine.UI;

namespace KZ;

/// <summary>Belongs on the content of a scroll view, and switches that off while the content fits into it.</summary>
public sealed class UIScrollRectAutoSwitch : UIComponent
{
    public ScrollView scrollrect = null!;

    protected override void StartStep() => this.HasPart(scrollrect);

    /// <summary>A frame later, because the scroll view's own size may still be changing in the same layout.</summary>
    protected override void ResizedStep() => CallLater(Switch, 0);

    void Switch()
    {
        if (!scrollrect) return;
        var (content, view) = (RectTransform.Rect.Size, scrollrect.RectTransform.Rect.Size);
        // Where both axes scroll, the width decides.
        var isTooLong = scrollrect.Horizontal ? view.x < content.x : scrollrect.Vertical ? view.y < content.y : scrollrect.Enabled;
        // A disabled view doesn't pull its content back, so content that has become shorter while scrolled would stay out of sight.
        if (scrollrect.Enabled && !isTooLong) scrollrect.NormalizedPosition = new(0, 1);
        scrollrect.Enabled = isTooLong;
    }
}
