using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.Scenes;
using Engine.UI;
using Xunit;

namespace Tests.client.ui.lists;

/// <summary>
/// A long list with the items that it should have, and random things to do to it. Whatever was done, once the list rests, all items that
/// lie in its view are seen, each in its place.
/// </summary>
abstract class ListModel(TestGame game, Random random) : IDisposable
{
    /// <summary>
    /// A list is at rest when it hasn't moved for the first number of frames. It must come to rest within the second one.
    /// </summary>
    const int StillFrames = 5, MostFrames = 300;

    /// <summary>Allowed differences in position, because floats are no finer at the end of a long list.</summary>
    const float Tolerance = 0.6f;

    /// <summary>What was in the scene before the list.</summary>
    readonly SceneObject[] _others = SceneManager.ActiveScene.RootObjects;

    /// <summary>The objects and components that are switched off.</summary>
    readonly HashSet<object> _off = [];

    /// <summary>The steps so far, which the report of a failure lists.</summary>
    readonly List<string> _trace = [];

    /// <summary>What a layout group reads the list's size from. Null for a list with a size of its own.</summary>
    LayoutElement? _sizes;

    /// <summary>The finger that holds the content while other things happen.</summary>
    Finger? _holder;

    /// <summary>The part of the view in which the content is seen. Null means all of it.</summary>
    RectTransform? _port;

    int _lastItem;

    protected Random Random { get; } = random;

    protected abstract RectTransform View { get; }
    protected abstract RectTransform Content { get; }
    protected abstract bool Upright { get; }

    /// <summary>The number of items side by side, and the gap between two.</summary>
    protected virtual int PerLine => 1;
    protected virtual float Spacing => 0;

    /// <summary>The items from the first to the last.</summary>
    protected List<object?> Items { get; } = [];

    /// <summary>An item that must be seen: the list was sent there, and nothing has moved it since.</summary>
    protected int? Target { get; set; }

    /// <summary>What can be switched off besides the list's object and its canvas.</summary>
    protected abstract ScriptComponent[] Components { get; }

    /// <summary>What can move the list, besides a finger, and what can't.</summary>
    protected abstract Action[] Moves { get; }
    protected abstract Action[] Changes { get; }

    /// <summary>The most cells that may live.</summary>
    protected virtual int MostCells => ((int)(Upright ? View.Rect.height / 50 : View.Rect.width / 100) + 9) * PerLine;

    public void Dispose()
    {
        foreach (var root in SceneManager.ActiveScene.RootObjects.Except(_others)) SceneObject.DestroyNow(root);
        game.Log.Clear();
    }

    public void Act()
    {
        Action[] touches = _off.Count == 0 ? [Drag, Drag, Turn, UseBar, Hold] : [];
        Action[] moves = [.. touches, Resize, .. Moves], others = [Switch, Switch, .. Changes];
        var act = Random.Next(moves.Length + others.Length);
        if (act < moves.Length) Target = null;
        (act < moves.Length ? moves[act] : others[act - moves.Length])();
        // The list follows the finger again, wherever it was sent.
        if (_holder is not null) Target = null;
    }

    /// <summary>Lets some frames pass, or none.</summary>
    public void Wait()
    {
        var frames = Pick(0, 0, 1, 1, 2, 8, 75);
        Note($"{frames} frames");
        game.Step(frames);
    }

    /// <summary>Switches everything on, waits until the list rests, and checks it.</summary>
    public void Check()
    {
        foreach (var subject in _off) Switch(subject, true);
        _off.Clear();
        LetGo();
        for (int frames = 0, still = 0; still < StillFrames; frames++)
        {
            var position = Content.AnchoredPosition;
            game.Step();
            still = Content.AnchoredPosition.Equals(position) ? still + 1 : 0;
            Expect(frames < MostFrames, $"it never rests: {position}, {Content.AnchoredPosition}");
        }
        CheckCells();
        Assert.Empty(game.Complaints);
    }

    /// <summary>
    /// To be called when the list has been made. Some lists get their size from a layout group, and so only in the first layout.
    /// </summary>
    protected void Begin(string description)
    {
        Note($"{description}, {Items.Count} items");
        if (!View.Object.Active)
        {
            Note("hidden from the start");
            _off.Add(View.Object);
        }
        if (Happens(2)) return;
        Note("in a layout group");
        View.Parent!.Object.Add<ColumnLayout>().Alignment = TextAnchor.MiddleCenter;
        _sizes = View.Object.Add<LayoutElement>();
        Resize();
    }

    /// <summary>Makes a part of the view that has the room of the bar while that is hidden, and puts the content there.</summary>
    protected RectTransform NewPort()
    {
        Note("with a bar that hides");
        _port = LongList.Below<RectTransform>(View, "Port", default);
        (_port.AnchorMin, _port.AnchorMax) = (Vector2.Zero, Vector2.One);
        _port.Object.Add<RectMask>();
        _port.SiblingIndex = 0;
        Content.SetParent(_port, keepWorld: false);
        return _port;
    }

    /// <summary>Makes new items. Each is another number.</summary>
    protected object?[] New(int count) => [.. Enumerable.Range(_lastItem += count, count).Cast<object?>()];

    /// <summary>Where an item lies, seen from the first one's upper left corner.</summary>
    protected virtual Rect PlaceOf(int item)
    {
        var (line, place) = Math.DivRem(item, PerLine);
        var (x, y) = Upright ? (place, line) : (line, place);
        return new(x * (100 + Spacing), -y * (50 + Spacing) - 50, 100, 50);
    }

    protected bool Happens(int onceIn) => Random.Next(onceIn) == 0;

    protected T Pick<T>(params ReadOnlySpan<T> choices) => choices[Random.Next(choices.Length)];

    protected void Note(string what) => _trace.Add(what);

    void Drag()
    {
        var from = Finger.On(LongList.View, 0.1f + Random.NextSingle() * 0.8f, 0.1f + Random.NextSingle() * 0.8f);
        Vector2 way = new(Random.Next(-200, 200), Random.Next(-160, 160));
        var frames = Pick(1, 2, 5, 9);
        Note($"drag by {way} in {frames} frames");
        new Finger(game).Drag(from, from.Point + way, frames);
    }

    void Turn()
    {
        Vector2 notches = new(0, Random.Next(-30, 30));
        Note($"turn the wheel by {notches.y}");
        Finger.Mouse(game).Turn(LongList.View, notches);
    }

    void UseBar()
    {
        if (SceneObject.Find(LongList.Bar) == null) return;
        Note("tap on the bar");
        new Finger(game).Tap(Finger.On(LongList.Bar, Random.NextSingle(), Random.NextSingle()));
    }

    /// <summary>Takes the content with a second finger, or lets it go.</summary>
    void Hold()
    {
        if (_holder is not null)
        {
            LetGo();
            return;
        }
        Note("take it");
        _holder = new(game, pointer: 1);
        _holder.Press(LongList.View);
        _holder.Move(_holder.Position + new Vector2(Random.Next(-50, 50), Random.Next(-50, 50)));
    }

    void LetGo()
    {
        if (_holder is null) return;
        Note("let go");
        _holder.Release();
        _holder = null;
    }

    void Resize()
    {
        Vector2 size = new(Random.Next(350, 500), Random.Next(Upright ? 60 : 190, 450));
        Note($"resize to {size}");
        if (_sizes) (_sizes.PreferredWidth, _sizes.PreferredHeight) = (size.x, size.y);
        else View.SizeDelta = size;
    }

    void Switch()
    {
        var subject = Pick<object>([View.Object, View.Parent!.Object, .. Components]);
        var isOn = _off.Remove(subject) || !_off.Add(subject);
        Note($"switch {subject} {(isOn ? "on" : "off")}");
        Switch(subject, isOn);
    }

    static void Switch(object subject, bool isOn)
    {
        if (subject is SceneObject o) o.SetActive(isOn);
        else ((ScriptComponent)subject).Enabled = isOn;
    }

    void CheckCells()
    {
        var port = _port ? _port : View;
        var seen = LongList.Seen(port, Content).OrderBy(pair => pair.Cell.index).ToArray();
        var shown = $"{string.Join(' ', seen.Select(pair => $"{pair.Cell.index}:{pair.Cell.data}"))} are seen";
        var cells = LongList.Cells(Content).Count();
        Expect(cells <= (Items.Count == 0 ? 0 : MostCells), $"{cells} cells live");
        if (Items.Count == 0) return;
        Expect(seen.Length > 0, "nothing is seen");
        Expect(seen.DistinctBy(pair => pair.Cell.index).Count() == seen.Length, shown);

        // The places of all items follow from that of the first one seen.
        var (known, from) = (seen[0].Box.Position, PlaceOf(seen[0].Cell.index).Position);
        foreach (var (cell, box) in seen)
        {
            Expect(Equals(cell.data, Items[cell.index]), $"{shown}, but {cell.index} is {Items[cell.index]}");
            var place = BoxOf(cell.index);
            Expect(Vector2.Distance(place.Position, box.Position) < 0.1f, $"{cell.index} is at {box}, not at {place}");
        }
        var view = port.Rect;
        Rect inner = new(view.Position + new Vector2(1, 1), view.Size - new Vector2(2, 2));
        var missing = Enumerable.Range(0, Items.Count).Where(i => inner.Overlaps(BoxOf(i))).Except(seen.Select(pair => pair.Cell.index));
        Expect(!missing.Any(), $"{shown}, but not {string.Join(' ', missing)}");
        CheckPosition(view, BoxOf(0), BoxOf(Items.Count - 1), shown);
        if (Target is not { } target) return;
        var (start, end) = Beyond(view, BoxOf(target), BoxOf(target));
        var isLarger = start + end > 0;
        Expect(isLarger ? inner.Overlaps(BoxOf(target)) : start < Tolerance && end < Tolerance, $"{shown}, but not all of {target}");

        Rect BoxOf(int item)
        {
            var place = PlaceOf(item);
            return new(known + (place.Position - from), place.Size);
        }
    }

    /// <summary>The items fill the view, or all of them stand at the side where the content is anchored.</summary>
    void CheckPosition(Rect view, Rect first, Rect last, string shown)
    {
        var (start, end) = Beyond(view, first, last);
        var isReversed = Content.Pivot.y == 0;
        var (near, far) = isReversed ? (end, start) : (start, end);
        var fits = start + end < Tolerance - Spacing;
        var isFull = fits ? near < Tolerance : far > -Tolerance - Spacing;
        Expect(near > -Tolerance && isFull, $"{shown}, with {-start} free before and {-end} behind");
        var aside = Upright ? first.x - view.x : view.YMax - first.YMax;
        Expect(MathF.Abs(aside) < Tolerance, $"the content stands {aside} aside");
    }

    /// <summary>How far items reach beyond the start and the end of the view.</summary>
    (float Start, float End) Beyond(Rect view, Rect first, Rect last) => Upright
        ? (first.YMax - view.YMax, view.y - last.y)
        : (view.x - first.x, last.XMax - view.XMax);

    void Expect(bool holds, string otherwise) => Assert.True(holds, $"{otherwise}\n{string.Join('\n', _trace)}");
}
