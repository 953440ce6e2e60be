using System;
using System.Collections.Generic;

namespace Engine.UI;

/// <summary>Canvas elements that wait for a run, each once, in the order of marking until they are sorted.</summary>
sealed class MarkedElements
{
    readonly record struct Entry(ICanvasElement Element, int Number, int Depth);

    static readonly Comparison<Entry> s_byDepth =
        static (a, b) => a.Depth != b.Depth ? a.Depth.CompareTo(b.Depth) : a.Number.CompareTo(b.Number);

    readonly List<Entry> _entries = [];

    /// <summary>The number of each element's valid entry. Removed elements leave stale entries in the list.</summary>
    readonly Dictionary<ICanvasElement, int> _numbers = new(ReferenceEqualityComparer.Instance);

    public int Count => _numbers.Count;

    public void Add(ICanvasElement element)
    {
        if (_numbers.Count == 0) _entries.Clear();
        if (_numbers.TryAdd(element, _entries.Count)) _entries.Add(new(element, _entries.Count, 0));
    }

    /// <summary>Also drops the entry if it is the last, so that repeated marking and removing doesn't grow the list.</summary>
    public bool Remove(ICanvasElement element)
    {
        if (!_numbers.Remove(element, out var number)) return false;
        if (_entries[^1].Number == number) _entries.RemoveAt(_entries.Count - 1);
        return true;
    }

    public void Clear()
    {
        _entries.Clear();
        _numbers.Clear();
    }

    /// <summary>Moves the rectangles below <paramref name="top"/> that lie deeper than <paramref name="depth"/> into another set.</summary>
    public void MoveBelow(Transform top, int depth, MarkedElements into)
    {
        for (var i = 0; i < _entries.Count; i++)
        {
            if (_entries[i].Element is not RectTransform rect || !Counts(_entries[i])) continue;
            if (!rect.IsBelow(top) || DepthOf(rect) <= depth) continue;
            Remove(rect);
            into.Add(rect);
        }
    }

    /// <summary>
    /// A stable sort, shallow elements first, because parents decide on their children's room. Returns the smallest depth.
    /// </summary>
    public int SortByDepth()
    {
        for (var i = 0; i < _entries.Count; i++) _entries[i] = _entries[i] with { Depth = DepthOf(_entries[i].Element) };
        _entries.Sort(s_byDepth);
        return _entries[0].Depth;
    }

    /// <summary>Calls each element. An exception is logged and ends only that element's call.</summary>
    public void Call(Action<ICanvasElement, CanvasRebuild.Step> call, CanvasRebuild.Step step)
    {
        for (var i = 0; i < _entries.Count; i++)
        {
            var entry = _entries[i];
            if (!Counts(entry)) continue;
            try { call(entry.Element, step); }
            catch (Exception e) { Log.Exception(e, $"'{entry.Element.Object.Path}': {entry.Element.GetType().Name}, {step}"); }
        }
    }

    public static int DepthOf(ICanvasElement element)
    {
        var depth = 0;
        if (EngineObject.Exists(element))
            for (var t = element.Object.TransformField; t.ParentField; t = t.ParentField) depth++;
        return depth;
    }

    bool Counts(in Entry entry) =>
        EngineObject.Exists(entry.Element) && _numbers.TryGetValue(entry.Element, out var counting) && counting == entry.Number;
}
