using System;
using System.Collections.Generic;

namespace Engine.UI;

/// <summary>Canvas elements that wait for a run, each once, in the order of marking until they are sorted.</summary>
sealed class MarkedElements
{
    readonly record struct Entry(ICanvasElement Element, int Number, int Depth);

    static readonly Comparison<Entry> s_byDepth = static (a, b) => a.Depth != b.Depth ? a.Depth.CompareTo(b.Depth) : a.Number.CompareTo(b.Number);

    readonly List<Entry> _entries = [];

    /// <summary>The number of each one's entry that counts; those of elements that were taken out stay behind.</summary>
    readonly Dictionary<ICanvasElement, int> _numbers = new(ReferenceEqualityComparer.Instance);

    public int Count => _numbers.Count;

    public void Add(ICanvasElement element)
    {
        if (_numbers.Count == 0) _entries.Clear();
        if (_numbers.TryAdd(element, _entries.Count)) _entries.Add(new(element, _entries.Count, 0));
    }

    /// <summary>Whoever marks and lays out over and over leaves nothing behind.</summary>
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

    /// <summary>Hands over the rectangles that hang below another one and deeper than so many levels.</summary>
    public void MoveBelow(Transform top, int depth, MarkedElements into)
    {
        for (var i = 0; i < _entries.Count; i++)
        {
            if (_entries[i].Element is not RectTransform rect || !Counts(_entries[i]) || !rect.IsBelow(top) || DepthOf(rect) <= depth) continue;
            Remove(rect);
            into.Add(rect);
        }
    }

    /// <summary>Shallow ones first, since what lies above decides on the room below; equals stay in order. Tells the depth of the first.</summary>
    public int SortByDepth()
    {
        for (var i = 0; i < _entries.Count; i++) _entries[i] = _entries[i] with { Depth = DepthOf(_entries[i].Element) };
        _entries.Sort(s_byDepth);
        return _entries[0].Depth;
    }

    /// <summary>A fault ends only the call that has it.</summary>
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
