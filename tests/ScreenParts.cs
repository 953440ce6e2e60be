using Engine;
using Engine.UI;

namespace Tests;

/// <summary>Builds small screens in code.</summary>
static class ScreenParts
{
    /// <summary>A new object of the given size in the middle of its parent.</summary>
    public static T Place<T>(Component parent, string name, float width, float height) where T : Component, new()
    {
        var part = new SceneObject(name).Add<T>();
        var rect = part.Transform is RectTransform own ? own : part.Object.Add<RectTransform>();
        rect.SetParent(parent.Transform, false);
        rect.SizeDelta = new(width, height);
        return part;
    }

    /// <summary>A list of buttons, each 100 by 100, in a view of 400 by 300. It scrolls along the layout's axis.</summary>
    public static ScrollView List<TLayout>(Component parent, string name, int count) where TLayout : LineLayout, new()
    {
        var view = Place<Image>(parent, name, 400, 300).Object.Add<ScrollView>();
        var content = Place<TLayout>(view, "content", 400, 300);
        content.RectTransform.AnchorMin = new(0, 1);
        content.RectTransform.AnchorMax = new(0, 1);
        content.RectTransform.Pivot = new(0, 1);
        (content.ControlsWidth, content.ControlsHeight) = (false, false);
        var fitter = content.Object.Add<ContentFitter>();
        (fitter.Horizontal, fitter.Vertical) = (ContentFitter.Fit.Preferred, ContentFitter.Fit.Preferred);
        for (var i = 0; i < count; i++) Place<Image>(content, $"{name} {i}", 100, 100).Object.Add<Button>();
        view.Horizontal = typeof(TLayout) == typeof(RowLayout);
        view.Vertical = typeof(TLayout) == typeof(ColumnLayout);
        view.Content = content.RectTransform;
        return view;
    }
}
