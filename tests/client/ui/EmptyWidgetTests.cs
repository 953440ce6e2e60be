/*
 * Adds one widget component at a time to a bare object, with none of its parts set, and takes it
 * through frames, a pushed cell and a drag. The log must then hold exactly the complaints listed
 * for that type, and a type listed without any must stay silent.
 */
using System;
using System.Linq;
using Engine;
using Engine.UI;
using KZ;
using Xunit;

namespace Tests;

public sealed class EmptyWidgetTests : IDisposable
{
    readonly TestGame _game = new();

    public void Dispose() => _game.Dispose();

    /// <summary>A template may have forgotten any part. What is missing is logged once, not in every frame.</summary>
    [Theory]
    [InlineData(typeof(UIBaseList), "UIBaseList needs its objectPool")]
    [InlineData(typeof(UIScrollList), "UIScrollList needs its objectPool", "UIScrollList needs its scroll")]
    [InlineData(typeof(UIScrollStepList), "UIScrollStepList needs its objectPool", "UIScrollStepList needs its scroll")]
    [InlineData(typeof(UIStackSlidingList), "UIStackSlidingList needs its objectPool", "UIStackSlidingList needs its ContentTrans")]
    [InlineData(typeof(UIScrollPage), "UIScrollPage needs its pageScrollRect")]
    [InlineData(typeof(UITabPage), "UITabPage needs its pageScrollRect")]
    [InlineData(typeof(UIScrollViewLayers), "UIScrollViewLayers needs its _scrollRect")]
    [InlineData(typeof(UIScrollRectAutoSwitch), "UIScrollRectAutoSwitch needs its scrollrect")]
    [InlineData(typeof(UIAnimationTextTypeWriter), "UIAnimationTextTypeWriter has no label")]
    [InlineData(typeof(GameUI.UIFlowTable))]
    [InlineData(typeof(UILuaDrag))]
    [InlineData(typeof(UILuaItemDrag))]
    [InlineData(typeof(UITweenAnimationGroup))]
    [InlineData(typeof(DrawPentagon))]
    [InlineData(typeof(TextAutoSize))]
    public void A_missing_part_is_told_once(Type type, params string[] told)
    {
        var widget = ScreenParts.Place<RectTransform>(new SceneObject("canvas").Add<Canvas>(), "widget", 100, 100).Object;
        widget.Add(type);
        _game.Step(2);
        var list = widget.Get<UIBaseList>();
        // Only the types derived from UIBaseList have a list here. Pushing a cell reaches code
        // that frames alone may not, and it must not add a complaint.
        if (list) list.PushCell(1);
        new Finger(_game).Drag(new Vector2(400, 300), new Vector2(420, 400));
        _game.Step(3);
        // The number is what catches a repeated message, since the search below would also pass if
        // a line were logged in each frame. Each line must also carry the path canvas/widget, so
        // that a reader of the log can find the object.
        Assert.Equal(told.Length, _game.Complaints.Length);
        Assert.All(told, line => Assert.Contains(_game.Complaints, complaint => complaint.Contains("canvas/widget: " + line)));
    }
}
