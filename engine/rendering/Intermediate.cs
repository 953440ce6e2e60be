using System;

namespace Engine;

/// <summary>
/// The buffers of one render. A camera draws straight into its viewport on the target, or into a temporary texture when post-processing
/// or image effects follow. It may also have its own buffers.
/// </summary>
struct Intermediate(Camera camera, DrawPlace place, DrawPlace buffer, RenderTexture depth)
{
    /// <summary>Temporary textures, released at the end of the render.</summary>
    RenderTexture? _picture, _ownDepth, _opaqueDepth;

    /// <summary>The texture whose depth buffer is used.</summary>
    RenderTexture _depth = depth;

    /// <summary>The post-processing, if it has anything to do, and the number of image effects after it.</summary>
    IPostProcess? _post;
    int _effects;

    /// <summary>What <see cref="Begin"/> has cleared the colours to, or null, and whether it has cleared the depth.</summary>
    Color? _clearedTo;
    bool _clearedDepth;

    /// <summary>Set between <see cref="BeginMultisampling"/> and <see cref="Resolve"/>.</summary>
    Multisampling? _samples;

    public readonly DrawPlace Place => _picture ? new(_picture) : buffer;
    public readonly bool ReadsDepth => _post is { ReadsDepth: true };

    /// <summary>Binds the buffers and clears what the flags say.</summary>
    public void Begin(ClearFlags flags, Color background)
    {
        FindWork();
        _clearedTo = flags is ClearFlags.Sky or ClearFlags.Color ? background : null;
        if ((_post is not null || _effects > 0) && ReferenceEquals(buffer.Target, place.Target))
        {
            _picture = Take();
            if (_clearedTo is null) Device.CopyColor(place, _picture);
        }
        FindDepth(Place.Target);
        Bind();
        _clearedDepth = _ownDepth || flags != ClearFlags.Nothing;
        if (_clearedDepth) Device.Clear(_clearedTo, true);
    }

    /// <summary>Sends the following draws into a multisampled buffer, until <see cref="Resolve"/>.</summary>
    /// <param name="painted">Whether anything was drawn since <see cref="Begin"/>.</param>
    public void BeginMultisampling(bool painted)
    {
        if (Place.Target.Format == RenderTextureFormat.Depth) return;
        _samples = new(Place, painted ? null : _clearedTo, _clearedDepth ? null : _depth);
    }

    /// <summary>Ends multisampling, if there was any: colours and depth go back into the plain buffers.</summary>
    public void Resolve()
    {
        if (_samples is not { } samples) return;
        // The screen is opaque whatever its alpha.
        samples.ResolveColor(transparent: camera.HasOwnTarget && _clearedTo is not { a: >= 1 });
        var depthIsUnused = _ownDepth || (!Camera.AnyKeepsDepth && _depth == ScreenPicture.Texture);
        if (!depthIsUnused) samples.ResolveDepth(_depth);
        Bind();
        samples.Release();
        _samples = null;
    }

    /// <summary>Copies the depth of what was drawn so far into a texture that shaders can read.</summary>
    public void KeepDepth()
    {
        _opaqueDepth = RenderTexture.GetTemporary(_depth.Width, _depth.Height, 24, RenderTextureFormat.Depth);
        if (_samples is { } samples) samples.ResolveDepth(_opaqueDepth);
        else Device.CopyDepthInPlace(Place with { Target = _depth }, _opaqueDepth);
        Device.OpaqueDepth = _opaqueDepth;
    }

    /// <summary>Runs post-processing and the image effects in turn; the last one draws into the camera's viewport.</summary>
    public void Finish()
    {
        if (_post is null && _effects == 0) return;
        Graphics.Place = place;
        if (_post is { } post)
            Pass((Component)post, _effects == 0, post, static (post, camera, from, to) => post.Draw(camera, from, to));
        var components = camera.Object.ComponentList;
        for (var i = 0; i < components.Count && _effects > 0; i++)
            if (components[i].IsOn && components[i] is IImageEffect { HasEffect: true } effect)
                Pass(components[i], --_effects == 0, effect, static (effect, _, from, to) => effect.DrawEffect(from, to));
        // An effect was disabled or destroyed during the render, so none has written to the target.
        if (_effects > 0) Graphics.Blit(Place.Target, null);
        Graphics.Place = null;
    }

    public readonly void Release()
    {
        RenderTexture.ReleaseTemporary(_picture);
        RenderTexture.ReleaseTemporary(_ownDepth);
        RenderTexture.ReleaseTemporary(_opaqueDepth);
        _samples?.Release();
    }

    readonly void Bind() => Device.SetPlace(Place, ReferenceEquals(_depth, Place.Target) ? null : _depth);

    void FindWork()
    {
        foreach (var component in camera.Object.ComponentList)
        {
            if (!component.IsOn) continue;
            if (_post is null && component is IPostProcess post && post.Prepare(camera)) _post = post;
            if (component is IImageEffect { HasEffect: true }) _effects++;
        }
    }

    /// <summary>Keeps the depth buffer if its size fits, so that later cameras test against what this one draws.</summary>
    void FindDepth(RenderTexture picture)
    {
        if (_depth.Depth > 0 && (_depth.Width, _depth.Height) == (picture.Width, picture.Height)) return;
        _depth = _ownDepth = RenderTexture.GetTemporary(picture.Width, picture.Height, 24, RenderTextureFormat.Depth);
    }

    void Pass<T>(Component component, bool last, T effect, Action<T, Camera, RenderTexture, RenderTexture?> draw)
    {
        var before = Device.Context;
        var from = Place.Target;
        var to = last ? null : Take();
        var target = to ? to : place.Target;
        var draws = target.Draws;
        try { draw(effect, camera, from, to); }
        catch (Exception e)
        {
            Log.Exception(e, component.Describe());
            Device.Restore(before);
        }
        if (target.Draws == draws) Graphics.Blit(from, to);
        if (last) return;
        RenderTexture.ReleaseTemporary(_picture);
        _picture = to;
    }

    readonly RenderTexture Take() =>
        RenderTexture.GetTemporary(place.Width, place.Height, 0, camera.HDR ? RenderTextureFormat.DefaultHDR : RenderTextureFormat.Default);
}
