/*
 * Builds a minimal scroll view for a table under test: Table hangs a view and its content below a
 * new canvas through Below, then connects the table to them.
 */
using Engine;
using Engine.UI;
using GameUI;

namespace Bench.ui;

static class ScrollParts
{
    /// <summary>A table in a view of 400 by 300.</summary>
    public static T Table<T>(out RectTransform content) where T : UIFlowTable, new()
    {
        var view = Below(new SceneObject().Add<Canvas>().Transform, 400, 300).Object.Add<ScrollView>();
        // Inactive until the table has its scrollView, so that it is not activated half connected.
        view.Object.SetActive(false);
        view.Content = content = Below(view.Transform, 0, 0);
        // The anchors span the view's top edge, so a SizeDelta width of 0 means as wide as the
        // view.
        content.AnchorMin = new(0, 1);
        content.AnchorMax = new(1, 1);
        content.Pivot = new(0.5f, 1);
        view.Horizontal = false;
        view.Movement = ScrollView.MovementType.Unrestricted;
        var table = view.Object.Add<T>();
        table.scrollView = view;
        view.Object.SetActive(true);
        return table;
    }

    public static RectTransform Below(Transform parent, float width, float height)
    {
        var rect = new SceneObject().Add<RectTransform>();
        rect.SetParent(parent, false);
        rect.SizeDelta = new(width, height);
        return rect;
    }
}
