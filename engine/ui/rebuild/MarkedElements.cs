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
        if (_numbers.TryAdd(element, _entries.Count)) _entries.Add(new(element, _entries.Count, 0));
    }

    public void Remove(ICanvasElement element) => _numbers.Remove(element);

    public void Clear()
    {
        _entries.Clear();
        _numbers.Clear();
    }

    /// <summary>Shallow ones first, since what lies above decides on the room below; equals stay in order.</summary>
    public void SortByDepth()
    {
        for (var i = 0; i < _entries.Count; i++) _entries[i] = _entries[i] with { Depth = DepthOf(_entries[i].Element) };
        _entries.Sort(s_byDepth);
    }

    /// <summary>A fault ends only the call that has it.</summary>
    public void Call(Action<ICanvasElement, CanvasRebuild.Step> call, CanvasRebuild.Step step)
    {
        foreach (var (element, number, _) in _entries)
        {
            if (!EngineObject.Exists(element) || !_numbers.TryGetValue(element, out var counting) || counting != number) continue;
            try { call(element, step); }
            catch (Exception e) { Log.Exception(e, $"'{element.Object.Path}': {element.GetType().Name}, {step}"); }
        }
    }

    static int DepthOf(ICanvasElement element)
    {
        var depth = 0;
        if (EngineObject.Exists(element))
            for (var t = element.Object.TransformField; t.ParentField; t = t.ParentField) depth++;
        return depth;
    }
}
