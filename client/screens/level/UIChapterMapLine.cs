using Engine;

namespace KZ;

/// <summary>A line between two nodes on the map of a chapter. The template's picture is stretched along it.</summary>
public sealed class UIChapterMapLine : UIBaseCell
{
    RectTransform _rect = null!;

    protected override void OnInit()
    {
        base.OnInit();
        _rect = Get<RectTransform>()!;
    }

    protected override void UpdateView()
    {
        base.UpdateView();
        if (data is not KZChapterMapLineInfo line) return;
        _rect.AnchoredPosition = (line.startPosition + line.endPosition) / 2;
        _rect.SizeDelta = new(line.GetDistance(), _rect.Rect.height);
        _rect.LocalRotation = Quaternion.Euler(0, 0, line.GetRotation());
    }
}
