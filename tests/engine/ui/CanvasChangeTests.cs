/*
 * Compares what a canvas draws after a small change with what it draws once everything is marked
 * for rebuilding. The constructor builds the tree and steps two frames, so nothing is left to
 * update. Is_seen then takes one named action from s_changes, runs it, updates the drawings and
 * turns them into text with Picture. That text must differ from the one before the change and
 * equal the one after the full rebuild.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.Rendering;
using Engine.UI;
using Xunit;

namespace Tests.engine.ui;

/// <summary>Every kind of change to a canvas that stood still must show in the next frame.</summary>
public sealed class CanvasChangeTests : IDisposable
{
    readonly TestGame _game = new();
    readonly Canvas _canvas = NewCanvas(), _other = NewCanvas(), _nested;
    /// <summary>
    /// These objects carry no graphic and no canvas, so a change to them must be noticed by the
    /// graphics further down.
    /// </summary>
    readonly SceneObject _plain = new(), _plainRow = new();
    readonly Image _panel, _row, _icon, _badge;
    readonly CanvasGroup _group;

    /// <summary>Canvas: panel (plain object (plain row (row), icon), nested canvas (badge)), with a second canvas beside it.</summary>
    public CanvasChangeTests()
    {
        _panel = Add<Image>(_canvas);
        _panel.RectTransform.AnchoredPosition = new(20, 0);
        _group = _panel.Object.Add<CanvasGroup>();
        _plain.Transform.SetParent(_panel.Transform, false);
        _plainRow.Transform.SetParent(_plain.Transform, false);
        _row = Add<Image>(_plainRow.Transform);
        _icon = Add<Image>(_plain.Transform);
        // With 200 pixels per unit and a border of 2, the inner corners of the sliced icon depend
        // on ReferencePixelsPerUnit: at 100 the border is 1 unit wide, at 50 only half a unit. The
        // case that measures sprites otherwise needs this.
        _icon.Sprite = new(new Texture2D(8, 8), new(0, 0, 8, 8), default, 200, new(2, 2, 2, 2));
        _icon.DrawAs = Image.Kind.Sliced;
        _nested = Add<Canvas>(_panel);
        // Two cases build on this: one takes the setting away again, and one checks that the group
        // on the panel still fades the badge across a canvas that sorts by itself.
        _nested.OwnSorting = true;
        _badge = Add<Image>(_nested);
        // Picture leaves out drawings without batches, so the second canvas needs a graphic to
        // have a line from the start.
        Add<Image>(_other);
        // Takes in the building of the tree, so that the later update has only the change of the
        // case to deal with.
        _game.Step(2);
    }

    public void Dispose() => _game.Dispose();

    static Canvas NewCanvas() => new SceneObject().Add<Canvas>();

    /// <summary>
    /// Puts the component on a new object below the parent and keeps its local values, so a graphic
    /// starts at the same local place under each parent.
    /// </summary>
    static T Add<T>(Component parent) where T : Component, new()
    {
        var part = new SceneObject().Add<T>();
        part.Transform.SetParent(parent.Transform, false);
        return part;
    }

    /// <summary>
    /// Only the names go to the test runner, and Is_seen looks the action up again by its name. The
    /// names must therefore differ.
    /// </summary>
    public static TheoryData<string> Changes => [.. s_changes.Keys];

    /// <summary>
    /// The runner makes a new instance for each case, so an action may destroy or move parts of the
    /// tree without disturbing the next one. An action must change something that Picture writes
    /// down, or the first comparison fails.
    /// </summary>
    static readonly Dictionary<string, Action<CanvasChangeTests>> s_changes = new()
    {
        ["a plain object moves"] = t => t._plain.Transform.LocalPosition = new(30, 0, 0),
        ["a plain object goes behind its neighbour"] = t => t._icon.Transform.SiblingIndex = 0,
        ["a plain object goes below another canvas"] = t => t._plainRow.Transform.SetParent(t._other.Transform, false),
        ["a plain object goes below a plain one"] = t => t._plainRow.Transform.SetParent(Add<Image>(t._plain.Transform).Transform, false),
        ["a plain object leaves all canvases"] = t => t._plainRow.Transform.SetParent(null, false),
        ["a plain object is switched off"] = t => t._plain.SetActive(false),
        ["a graphic is destroyed"] = t => SceneObject.DestroyNow(t._row),
        ["a graphic is switched off"] = t => t._row.Enabled = false,
        ["a graphic is added"] = t => t._plain.Add<Image>(),
        ["a texture is destroyed"] = t => SceneObject.DestroyNow(t._icon.Sprite!.Texture),
        ["a sprite is replaced"] = t => t._icon.OverrideSprite = new(new Texture2D(4, 4), new(0, 0, 4, 4), default),
        ["a material is set"] = t => t._row.Material = DefaultMaterials.Sprite,
        ["a tint is set"] = t => t._row.Tint = Color.Red,
        ["a size changes"] = t => t._row.RectTransform.SizeDelta = new(7, 8),
        ["a group fades what is on a nested canvas"] = t => t._group.Alpha = 0.5f,
        ["a group above is cut off"] = t =>
        {
            // The panel's own graphics fade while the badge keeps its full colour. Whether the
            // badge was handled rightly shows in the comparison with the full rebuild, as the
            // fading alone already alters the picture.
            t._group.Alpha = 0.5f;
            t._badge.Object.Add<CanvasGroup>().IgnoresGroupsAbove = true;
        },
        ["a mask comes"] = t => t._panel.Object.Add<Mask>(),
        ["a mask hides its picture"] = t => t._panel.Object.Add<Mask>().ShowsGraphic = false,
        ["a rectangle mask comes"] = t => t._panel.Object.Add<RectMask>(),
        ["a nested canvas joins its parent"] = t => t._nested.OwnSorting = false,
        ["a nested canvas is switched off"] = t => t._nested.Enabled = false,
        ["a nested canvas that was switched off is destroyed"] = t =>
        {
            t._nested.Enabled = false;
            // Without this update, switching off and destroying would be taken in together. Here
            // the canvas is already gone from the picture when it is destroyed.
            CanvasDrawings.Update();
            SceneObject.DestroyNow(t._nested);
        },
        ["a nested canvas goes elsewhere"] = t => t._nested.Transform.SetParent(t._other.Transform, false),
        ["the canvas is switched off"] = t => t._canvas.Enabled = false,
        ["a layer and an order are set"] = t =>
        {
            // Neither value moves a corner. They show because Picture starts each line with the
            // space, layer and order of the drawing.
            t._nested.Object.Layer = 5;
            t._canvas.SortingOrder = 7;
        },
        ["the canvas gets another scale"] = t => t._canvas.ScaleFactor = 2,
        ["sprites are measured otherwise"] = t => t._canvas.ReferencePixelsPerUnit = 50,
        ["the canvas stands in the scene"] = t => t._canvas.Space = CanvasSpace.World,
    };

    [Theory]
    [MemberData(nameof(Changes))]
    public void Is_seen(string change)
    {
        // Picture looks up each index and writes the position and colour found there, so two lists
        // that number their vertices differently but draw the same corners give the same text.
        var before = Picture();
        s_changes[change](this);
        CanvasDrawings.Update();
        var seen = Picture();
        Assert.NotEqual(before, seen);
        // Marks all canvases and graphics, so the next update works out everything anew. If the
        // update before had missed something, the two texts would differ.
        foreach (var canvas in SceneObject.FindAll<Canvas>()) canvas.List.MarkTree();
        foreach (var graphic in SceneObject.FindAll<Graphic>()) graphic.MarkAll();
        CanvasDrawings.Update();
        Assert.Equal(Picture(), seen);
    }

    /// <summary>Everything that is drawn, as text: a line for each canvas with its batches and corners.</summary>
    static string Picture() => string.Join('\n', CanvasDrawings.All.Where(d => d.BatchCount > 0).Select(d =>
        $"{d.Space} {d.Layer} {d.SortingOrder}: "
        + string.Join(", ", d.Batches.Take(d.BatchCount).Select(Describe))
        + string.Join(", ", d.Indices.Take(d.IndexCount).Select(i => $"{d.Vertices[i].Position} {d.Vertices[i].Color}"))));

    /// <summary>
    /// The first index and the count are included, so a different split into batches counts as a
    /// difference even where the corners are equal. Textures are told apart by their InstanceId.
    /// </summary>
    static string Describe(CanvasBatch b) =>
        $"{b.Material.Name} {b.Texture.InstanceId} {b.Clip} {b.Stencil} {b.StencilLevel} {b.FirstIndex} {b.IndexCount}";
}
