using System;

namespace Engine;

/// <summary>Something that cameras see.</summary>
public abstract partial class Renderer : Behaviour
{
    PropertyBlock? _block;
    bool _reported;

    /// <summary>Its index in <see cref="Scenery.Renderers"/>; -1 while it is disabled.</summary>
    internal int Number = -1;

    /// <summary>The box around all of it, in world space.</summary>
    public abstract Bounds Bounds { get; }

    /// <summary>
    /// An index relative to "Default" in <see cref="SortingLayers"/>. Transparent things sort by layer first, then by order.
    /// </summary>
    public int SortingLayer { get; set; }

    [Saved("sortingLayer")]
    public string SortingLayerName { get => SortingLayers.NameOf(SortingLayer); set => SortingLayer = SortingLayers.Find(value); }

    [Saved] public int SortingOrder { get; set; }

    /// <summary>Which of the scene's light maps it uses; -1 for none.</summary>
    [Saved] public int LightMapIndex { get; set; } = -1;

    /// <summary>Scale, then offset of its place in the light map.</summary>
    [Saved] public Vector4 LightMapPlace { get; set; } = new(1, 1, 0, 0);

    /// <summary>Overwrites a block with this renderer's own values; clears it when there are none.</summary>
    public void GetBlock(PropertyBlock into)
    {
        RequireAlive();
        if (_block is null) into.Clear();
        else into.CopyFrom(_block);
    }

    /// <summary>Stores a copy of the values. They override those of the materials.</summary>
    public void SetBlock(PropertyBlock? values)
    {
        RequireAlive();
        if (values is null or { IsEmpty: true }) _block?.Clear();
        else (_block ??= new()).CopyFrom(values);
    }

    /// <summary>Null when it has no values.</summary>
    internal PropertyBlock? Block => _block is { IsEmpty: false } ? _block : null;

    internal void Describe(ref ObjectValues o)
    {
        if (LightMapIndex < 0) return;
        o.LightMapIndex = LightMapIndex;
        o.LightMapPlace = LightMapPlace;
        o.LightMap = RenderSettings.LightMapAt(LightMapIndex);
    }

    /// <summary>Warns once that its bounds aren't finite.</summary>
    internal void ReportPlace(in Bounds bounds)
    {
        if (!_reported) Log.Warning($"{Describe()}: can't be drawn at {bounds}");
        _reported = true;
    }

    /// <summary>Logs the first exception that keeps it from being drawn.</summary>
    internal void ReportFault(Exception fault)
    {
        if (!_reported) Log.Exception(fault, Describe());
        _reported = true;
    }

    /// <summary>Called once for each render that shows it, before the draws.</summary>
    internal virtual void Prepare() { }

    /// <summary>Draws it with the material of the given index.</summary>
    internal abstract void Draw(int number, Material? material, in Viewpoint from);

    internal override void OnSwitchedOn() => Scenery.Add(this);
    internal override void OnSwitchedOff() => Scenery.Remove(this);
}
