using Engine;
using Engine.Pointers;
using Engine.UI;
using Veltra.Framework;

namespace KZ;

/// <summary>
/// Does for the gallery of widgets what scripts can't: receives long touches and clicks on the links in the text beside it, and
/// fills a bag.
/// </summary>
public sealed class WidgetsGallery : ScriptComponent, IHyperLinkClickHandler, UILongTouchDelegate
{
    public Label told = null!;
    public UIBaseList? bag;

    public void OnHyperLinkClick(PointerData eventData, string? msg) => told.Text = $"Clicked: {msg}";

    public void OnLongTouchStart(SceneObject go) => told.Text = $"{go.Name}: a long touch";

    public void OnLongTouchStop(SceneObject go) => told.Text = $"{go.Name}: let go";

    /// <summary>Sent by the cells of the bag.</summary>
    [Message] public void SelectBagCell(KZItem item) => told.Text = $"Chosen: {item.iCount} × {item.eType}";

    protected override void StartStep()
    {
        if (bag) bag.datas = [Runes(3), KZItem.Empty, Runes(12), Runes(1), KZItem.Empty, KZItem.Empty];
    }

    static KZItem Runes(int count) => new(1, KZItem.Type.Rune, count, false);
}
