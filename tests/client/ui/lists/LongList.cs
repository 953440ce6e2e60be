using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.UI;
using KZ;

namespace Tests;

/// <summary>
/// Builds lists that recycle their cells: a view of 400 x 300 in the middle of a canvas of 800 x 600, with an object pool and a scroll bar.
/// </summary>
static class LongList
{
    /// <summary>A cell of 100 x 50. If its item is a number, it gets another height when it is drawn.</summary>
    public sealed class Cell : UIBaseCell
    {
        protected override void UpdateView()
        {
            base.UpdateView();
            if (data is float height) ((RectTransform)Transform).SizeDelta = new(100, height);
        }
    }

    public const string View = "List", Bar = "List/Bar";

    public static TestGame NewGame() => new(options => options with { Width = 800, Height = 600 });

    public static T Below<T>(Component parent, string name, Vector2 size) where T : Component, new()
    {
        var part = new SceneObject(name).Add<T>();
        part.Transform.SetParent(parent.Transform, keepWorld: false);
        ((RectTransform)part.Transform).SizeDelta = size;
        return part;
    }

    /// <summary>
    /// The view, as an image that catches the pointer. It is inactive, so that components get their values before they start.
    /// </summary>
    public static Image NewView()
    {
        var view = Below<Image>(new SceneObject("Canvas").Add<Canvas>(), View, new(400, 300));
        view.Object.SetActive(false);
        view.Object.Add<RectMask>();
        return view;
    }

    /// <summary>
    /// The list's content, which is anchored to the upper left corner of the view, or with a reversed direction to the opposite one.
    /// </summary>
    public static RectTransform NewContent<TLayout>(Component view, bool reversed = false) where TLayout : LayoutGroup, new()
    {
        var content = Below<TLayout>(view, "Rows", new(0, 0));
        var rect = content.RectTransform;
        rect.AnchorMin = rect.AnchorMax = rect.Pivot = reversed ? new(0, 0) : new(0, 1);
        var fitter = content.Object.Add<ContentFitter>();
        (fitter.Horizontal, fitter.Vertical) = (ContentFitter.Fit.Preferred, ContentFitter.Fit.Preferred);
        return rect;
    }

    public static UISimpleObjectPool NewPool(Component view, Vector2 size)
    {
        var cell = ListBuilder.Cell<Cell>();
        cell.Add<Image>().RectTransform.SizeDelta = size;
        var pool = Below<RectTransform>(view, "Pool", default).Object.Add<UISimpleObjectPool>();
        pool.prefab = cell;
        pool.Object.SetActive(false);
        return pool;
    }

    public static IEnumerable<UIBaseCell> Cells(Transform content) =>
        from i in Enumerable.Range(0, content.ChildCount)
        let cell = content.GetChild(i).Get<UIBaseCell>()
        where cell && cell.Object.Active
        select cell;

    /// <summary>The cells that are seen, at least by half a unit, as boxes in the space of the view.</summary>
    public static IEnumerable<(UIBaseCell Cell, Rect Box)> Seen(RectTransform view, Transform content) =>
        from cell in Cells(content)
        let box = ScrollMotion.BoxOf((RectTransform)cell.Transform, view)
        where new Rect(view.Rect.Position + new Vector2(0.5f, 0.5f), view.Rect.Size - new Vector2(1, 1)).Overlaps(box)
        select (cell, box);
}
