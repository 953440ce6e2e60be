using System;
using System.Collections;
using System.Collections.Generic;
using System.Globalization;
using Engine;
using Engine.Pointers;
using Engine.UI;
using KZ;
using Veltra.Framework;
using static Engine.RectTransform;

/// <summary>
/// Turns the content of an ordinary <see cref="ScrollView"/> into a long list. The content is as long as all items, but has only
/// <see cref="minAmount"/> cells, which follow the view. They form a grid; one with a fixed number of columns goes down, any other to the
/// right.
/// </summary>
public sealed class SuperScrollview : UIComponent
{
    public delegate void UpdateChildrenCallbackDelegate(int index, SceneObject cell);

    /// <summary>Makes the cells, which are never handed back.</summary>
    public UISimpleObjectPool? objectPool;

    /// <summary>How many cells there are. Two lines more than the view shows let the list scroll smoothly.</summary>
    [Saved] internal int minAmount;

    /// <summary>Null means the nearest one above the content.</summary>
    public ScrollView? myScrollRect;

    /// <summary>Never called: a cell's <see cref="UIBaseCell"/> receives its items.</summary>
    public UpdateChildrenCallbackDelegate? updateChildrenCallback;

    /// <summary>
    /// Called whenever the item that lies <see cref="requestDataNum"/> before the end of the data gets its cell. More items are then added
    /// with <see cref="AppendData(object?[], bool)"/>.
    /// </summary>
    public Action? needRequestData;
    public int requestDataNum = 3;

    readonly CellGuard _guard = new();

    /// <summary>
    /// The cells and their views, null for a cell without one. Item i is always shown by the cell i modulo their number, so the cells that
    /// stay in view keep their items.
    /// </summary>
    readonly List<RectTransform> children = [];
    readonly List<UIBaseCell?> cells = [];

    GridLayout? gridLayoutGroup;
    ContentFitter? contentSizeFitter;
    ScrollView? scrollRect;
    ArrayList? m_Datas;

    /// <summary>The item of the first cell.</summary>
    int _first;

    /// <summary>
    /// The item that was brought to the start of the view. The next late step does so again, since a layout may have changed the view's
    /// size.
    /// </summary>
    int? _target;

    int amount => m_Datas?.Count ?? 0;

    Axis Along => gridLayoutGroup!.Limit == GridLayout.Constraint.FixedColumns ? Axis.Vertical : Axis.Horizontal;

    RectTransform View => scrollRect!.Viewport ? scrollRect.Viewport : scrollRect.RectTransform;

    /// <summary>The distance from one item to the next, on both axes.</summary>
    Vector2 Pitch => gridLayoutGroup!.CellSize + gridLayoutGroup.Spacing;

    bool IsUsable
    {
        get
        {
            if (!scrollRect) FindParts();
            return gridLayoutGroup && contentSizeFitter && scrollRect && objectPool && objectPool.prefab && minAmount > 0;
        }
    }

    /// <summary>Whether there are more items than cells. Only then do the cells move; a shorter list is left to its grid.</summary>
    bool Recycles => amount > children.Count;

    /// <summary>Replaces the data and leaves the cells as they are, until <see cref="SetAmount"/>.</summary>
    public void SetData(object?[]? data) => m_Datas = data is null ? null : new(data);

    /// <summary>Unlike an empty array, an empty list changes nothing.</summary>
    public void SetData(List<object?>? data)
    {
        if (data is { Count: > 0 }) m_Datas = new(data);
    }

    /// <summary>Adds items at the end. Without a rebuild the view stays where it is.</summary>
    public void AppendData(object?[]? data, bool rebuild) => AppendData((IList?)data, rebuild);

    /// <summary>A view without data keeps an untyped list itself; others are copied.</summary>
    public void AppendData(IList? data, bool rebuild)
    {
        if (data is null) return;
        rebuild |= m_Datas is null;
        ListData.Append(ref m_Datas, data);
        if (rebuild) SetAmount();
        else Grow();
    }

    /// <summary>Replaces the data, and rebuilds the cells if there are now more or fewer items.</summary>
    public void SetDataAuto(object?[]? data)
    {
        var old = m_Datas?.Count;
        SetData(data);
        if (old == amount) RefreshCells();
        else SetAmount();
    }

    /// <summary>Shows the data from the first item on.</summary>
    public void SetAmount()
    {
        if (_guard.Postpones(SetAmount) || !IsUsable) return;
        StopMovement();
        RectTransform.Pivot = new(0, 1);
        RectTransform.AnchoredPosition = default;
        SetUp(0);
    }

    /// <summary>Drops the data and leaves the cells as they are.</summary>
    public void Clear() => m_Datas = null;

    public void ClearData() => Clear();

    /// <summary>Drops the data and hides all cells.</summary>
    public void ClearCells()
    {
        Clear();
        SetAmount();
    }

    /// <summary>Gives every cell its item again.</summary>
    public void RefreshCells()
    {
        if (_guard.Postpones(RefreshCells, !ActiveAndEnabled)) return;
        for (var i = _first; i < _first + children.Count && i < amount; i++) Fill(i);
    }

    /// <summary>Replaces an item, unless the new one is null, and gives it to its cell.</summary>
    public void RefreshCell(int index, object? datum)
    {
        if (index < 0 || index >= amount) return;
        if (datum is not null) m_Datas![index] = datum;
        if (index < _first || index >= _first + children.Count || _guard.Postpones(RefreshCells, !ActiveAndEnabled)) return;
        Fill(index);
    }

    /// <summary>Brings an item, counted from 1, to the start of the view: at once, or evenly within some seconds.</summary>
    public void MoveToTargetIndex(int index, float time)
    {
        if (index <= 0 || amount == 0 || !IsUsable || _guard.Postpones(() => MoveToTargetIndex(index, time))) return;
        StopMovement();
        var target = Math.Min(index, amount) - 1;
        if (time > 0)
        {
            GlideTo(target, time);
            return;
        }
        // Near the end the view stops two items behind the first cell, wherever the target is.
        var last = amount - children.Count + 1;
        if (Recycles) Show(StartOfLine(Math.Min(target, last)));
        StopAt(Recycles && target > last ? last + 2 : target);
    }

    /// <summary>Does nothing: the list keeps its bounds up to date itself.</summary>
    public void RefillBounds(bool reverseRefill) { }

    /// <summary>What the scroll view calls when its position has changed.</summary>
    public void ScrollCallback(Vector2 position)
    {
        if (!Recycles || children.Count == 0 || _guard.IsAtCell) return;
        var line = gridLayoutGroup!.Count;
        var pitch = On(Pitch, Along);
        var passed = Math.Clamp(Passed, 0, On(RectTransform.Rect.Size, Along));
        // With one line more on either side, cells have drawn their items before they are seen.
        var first = (int)MathF.Floor(passed / pitch - 1) * line;
        var end = (int)MathF.Ceiling((passed + On(View.Rect.Size, Along)) / pitch + 1) * line;
        if (end - first > children.Count) first += line;
        if (Math.Max(first, 0) >= _first && Math.Min(end, amount) <= _first + children.Count) return;
        var spare = Math.Max(children.Count - (end - first), 0);
        Show(Math.Clamp(first - spare / 2, 0, amount - children.Count));
    }

    protected override void CreateStep()
    {
        if (!scrollRect) FindParts();
        if (scrollRect) scrollRect.Changed.Add(ScrollCallback);
    }

    protected override void StartStep()
    {
        if (IsUsable) return;
        const string needs = "a GridLayout and a ContentFitter beside it, a scroll view, an objectPool with a prefab, and a minAmount";
        Log.Error($"'{GOUtil.GetAllPath(Object)}': SuperScrollview needs {needs}");
    }

    protected override void FrameStep() => _guard.RunPostponed();

    /// <summary>
    /// Cells may have been placed for a position that was left again in the same frame, or before the first layout gave the view its size.
    /// The scroll view reports neither.
    /// </summary>
    protected override void LateStep()
    {
        if (_target is { } item)
        {
            Canvas.ForceUpdate();
            StopAt(item);
            _target = null;
        }
        ScrollCallback(default);
    }

    protected override void DestroyStep()
    {
        if (scrollRect) scrollRect.Changed.Remove(ScrollCallback);
    }

    /// <summary>Also called before the creation step, for a list that is filled before it is first shown.</summary>
    void FindParts()
    {
        gridLayoutGroup = Get<GridLayout>();
        contentSizeFitter = Get<ContentFitter>();
        scrollRect = myScrollRect ? myScrollRect : GetAbove<ScrollView>(inactive: true);
    }

    /// <summary>How far the content reaches beyond the start of the view.</summary>
    float Passed
    {
        get
        {
            var (view, content) = (View.Rect, ScrollMotion.BoxOf(RectTransform, View));
            return Along == Axis.Vertical ? content.YMax - view.YMax : view.x - content.x;
        }
    }

    /// <summary>How much of the content doesn't fit into the view.</summary>
    float Range => On(RectTransform.Rect.Size - View.Rect.Size, Along);

    void GlideTo(int item, float seconds)
    {
        var start = RectTransform.AnchoredPosition;
        ITweenHelper.TickValue(Object, seconds, 0, 1, Move, () => StopAt(item), Ease.Linear, nameof(SuperScrollview));

        void Move(float share)
        {
            // A scroll view that was beyond its limit is about to spring back.
            scrollRect!.StopMovement();
            // The view may get another size meanwhile.
            var end = RectTransform.AnchoredPosition + WayTo(item);
            RectTransform.AnchoredPosition = Vector2.Lerp(start, end, share);
        }
    }

    void StopAt(int item)
    {
        scrollRect!.StopMovement();
        RectTransform.AnchoredPosition += WayTo(item);
        _target = item;
    }

    /// <summary>Ends a jump, a glide to an item and the movement that a finger has left.</summary>
    void StopMovement()
    {
        _target = null;
        Tweens.Stop(Object, ITweenHelper.ValueTo + nameof(SuperScrollview));
        scrollRect!.StopMovement();
    }

    int StartOfLine(int item) => item - item % gridLayoutGroup!.Count;

    /// <summary>How the content has to move to bring an item to the start of the view, as far as its limits allow.</summary>
    Vector2 WayTo(int item)
    {
        var place = GetPosBuyIndex(item);
        return Along == Axis.Vertical
            ? new(0, Math.Clamp(-place.y, 0, MathF.Max(Range, 0)) - Passed)
            : new(Passed - Math.Clamp(place.x, 0, MathF.Max(Range, 0)), 0);
    }

    /// <summary>Where an item's upper left corner is, seen from that of the content.</summary>
    Vector2 GetPosBuyIndex(int item)
    {
        var (line, place) = Math.DivRem(item, gridLayoutGroup!.Count);
        return Vector2.Scale(Pitch, Along == Axis.Vertical ? new(place, -line) : new(line, -place));
    }

    /// <summary>After items were appended: more cells if there were fewer than could be, and items for those that had none.</summary>
    void Grow()
    {
        if (_guard.Postpones(Grow) || !IsUsable) return;
        if (children.Count < Math.Min(amount, minAmount) || gridLayoutGroup!.Enabled == Recycles)
        {
            SetUp(_first);
            return;
        }
        SetContentSize();
        for (var i = _first; i < _first + children.Count && i < amount; i++)
        {
            var cell = children[i % children.Count];
            if (cell && !cell.Object.Active) Place(i);
        }
    }

    void SetUp(int first)
    {
        while (Transform.ChildCount < Math.Min(amount, minAmount)) AddCell();
        if (children.Count != Transform.ChildCount)
        {
            children.Clear();
            cells.Clear();
            for (var i = 0; i < Transform.ChildCount; i++)
            {
                var child = (RectTransform)Transform.GetChild(i);
                child.Name = i.ToString(CultureInfo.InvariantCulture);
                children.Add(child);
                cells.Add(child.Get<UIBaseCell>());
            }
        }
        gridLayoutGroup!.Enabled = contentSizeFitter!.Enabled = !Recycles;
        SetContentSize();
        _first = first;
        for (var i = first; i < first + children.Count; i++) Place(i);
    }

    /// <summary>Both axes get the length of all lines.</summary>
    void SetContentSize() => RectTransform.SizeDelta = Pitch * ((amount + gridLayoutGroup!.Count - 1) / gridLayoutGroup.Count);

    void AddCell()
    {
        _guard.IsAtCell = true;
        try
        {
            var cell = (RectTransform)objectPool!.GetObject(needShow: true).Transform;
            if (cell.Pivot.y != 1) cell.Pivot = new(0, 1);
            cell.SetParent(Transform, keepWorld: false);
        }
        finally { _guard.IsAtCell = false; }
    }

    /// <summary>Moves the cells to the items from an index on. Those that keep their item aren't touched.</summary>
    void Show(int first)
    {
        var old = _first;
        _first = first;
        for (var i = first; i < first + children.Count; i++)
            if (i < old || i >= old + children.Count) Place(i);
    }

    /// <summary>Puts the item's cell in its place, or hides it if there is no such item.</summary>
    void Place(int item)
    {
        var slot = item % children.Count;
        var cell = children[slot];
        if (!cell) return;
        if (Recycles)
        {
            var (place, size) = (GetPosBuyIndex(item), gridLayoutGroup!.CellSize);
            cell.AttachToStart(Axis.Horizontal, place.x, size.x);
            // From the upper edge, which is the end of the axis.
            cell.AttachToEnd(Axis.Vertical, -place.y, size.y);
        }
        if (item < amount) Fill(item);
        else TakeBack(cells[slot]);
        _guard.IsAtCell = true;
        cell.Object.SetActive(item < amount);
        _guard.IsAtCell = false;
    }

    void Fill(int item)
    {
        _guard.IsAtCell = true;
        try
        {
            if (item + requestDataNum == amount) needRequestData?.Invoke();
        }
        catch (Exception e) { Log.Exception(e, $"{GOUtil.GetAllPath(Object)}: needRequestData"); }
        var cell = cells[item % children.Count];
        if (cell && item < amount) cell.Give(m_Datas![item], item);
        _guard.IsAtCell = false;
    }

    void TakeBack(UIBaseCell? cell)
    {
        if (!cell || cell.data is null) return;
        _guard.IsAtCell = true;
        cell.TakeBack();
        _guard.IsAtCell = false;
    }
}
