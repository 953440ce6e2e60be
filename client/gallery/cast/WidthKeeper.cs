using System;
using Engine;

namespace KZ;

/// <summary>
/// Widens the view of the orthographic camera beside it on a narrow screen, by as much as a canvas that expands shrinks there.
/// So scene and canvas keep their proportions, and nothing is cut off at the sides.
/// </summary>
public sealed class WidthKeeper : ScriptComponent
{
    /// <summary>The camera's size on a screen of 16:9 or wider.</summary>
    public float size = 5;

    protected override void CreateStep() => Fit();

    protected override void FrameStep() => Fit();

    void Fit() => Get<Camera>()!.OrthographicSize = size / Math.Min(1, KZScreenAdapter.GetRealScreenAspectScale());
}
