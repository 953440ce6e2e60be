namespace Engine;

/// <summary>
/// The multisampled buffers that replace a camera's colour and depth buffers while its objects are drawn. They have the same size
/// and viewport, so shaders see no difference. Everything before and after, such as command buffers and effects, uses the plain buffers.
/// </summary>
readonly struct Multisampling
{
    static readonly PropertyId s_sampleCount = "_SampleCount";

    /// <summary>The camera's viewport in the plain colour buffer.</summary>
    readonly DrawPlace _place;

    readonly RenderTexture _color, _depth;

    /// <summary>Binds multisampled buffers that show what the plain ones show.</summary>
    /// <param name="clearedTo">The colour of the whole viewport, if that is known: clearing is cheaper than copying.</param>
    /// <param name="depth">The depth to begin with; null for a cleared one.</param>
    public Multisampling(in DrawPlace place, Color? clearedTo, RenderTexture? depth)
    {
        var (width, height) = (place.Target.Width, place.Target.Height);
        _place = place;
        _color = RenderTexture.GetMultisampled(width, height, place.Target.Format, Quality.Samples);
        _depth = RenderTexture.GetMultisampled(width, height, RenderTextureFormat.Depth, Quality.Samples);
        Device.SetPlace(place with { Target = _color }, _depth);
        Device.Clear(clearedTo, true);
        if (clearedTo is null) Device.CopyColorInPlace(place, _color);
        if (depth) Device.CopyDepthInPlace(place with { Target = depth }, _depth);
    }

    /// <summary>Averages the samples into the plain colour buffer.</summary>
    /// <param name="transparent">
    /// Weights the samples by their alpha. Otherwise the colour of a transparent background would show as a fringe round the objects.
    /// </param>
    public void ResolveColor(bool transparent)
    {
        if (!transparent)
        {
            Device.CopyColorInPlace(_place with { Target = _color }, _place.Target);
            return;
        }
        var material = DefaultMaterials.ResolveColor;
        material.SetInt(s_sampleCount, _color.ActualSamples);
        Graphics.Draw(_color, _place, material, 0);
    }

    /// <summary>
    /// Writes the farthest depth of each pixel into a plain depth buffer. With any other sample, whatever is drawn behind an object
    /// later would be missing in the pixels of its outline, and a surface that is drawn again would fail the depth test in places.
    /// </summary>
    public void ResolveDepth(RenderTexture to)
    {
        var before = Device.Context;
        var material = DefaultMaterials.ResolveDepth;
        material.SetInt(s_sampleCount, _depth.ActualSamples);
        Device.SetPlace(_place with { Target = to });
        // A quad in clip space, because blits never write depth.
        StreamedQuads.Use(material, _depth, null, new());
        StreamedQuads.Fill(StreamedQuads.Add(1), new(-1, -1, 0), new(-1, 1, 0), new(1, 1, 0), new(1, -1, 0), default, default, default);
        Device.Restore(before);
    }

    public void Release()
    {
        RenderTexture.ReleaseTemporary(_color);
        RenderTexture.ReleaseTemporary(_depth);
    }
}
