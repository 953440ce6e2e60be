using System;

namespace Engine;

/// <summary>
/// Where a camera draws: straight into its place on the target, or on a picture of its own when something works on the whole
/// of it afterwards.
/// </summary>
struct Intermediate(Camera camera, DrawPlace place, RenderTexture? depth)
{
    RenderTexture? _picture, _opaqueDepth;

    /// <summary>Whose depth is tested against.</summary>
    RenderTexture _depth = depth ? depth : place.Target;

    /// <summary>The post-processing that has work, and how many effects follow it.</summary>
    IPostProcess? _post;
    int _effects;

    public readonly DrawPlace Place => _picture ? new(_picture) : place;
    public readonly bool ReadsDepth => _post is { ReadsDepth: true };

    /// <summary>Turns to the picture and clears what the flags say.</summary>
    public void Begin(ClearFlags flags, Color background)
    {
        FindWork();
        Color? color = flags is ClearFlags.Sky or ClearFlags.Color ? background : null;
        var fresh = false;
        if (_post is null && _effects == 0) Device.SetTarget(place.Target, depth);
        else
        {
            // Later cameras on the same target may test against what this one draws.
            var fills = (_depth.Width, _depth.Height) == (place.Width, place.Height) && _depth.Depth > 0;
            _picture = Take(fills ? 0 : 24);
            if (color is null) Device.CopyColor(place, _picture);
            Device.SetTarget(_picture, fills ? _depth : null);
            if (!fills) (_depth, fresh) = (_picture, true);
        }
        if (!_picture) Device.SetViewport(place.X, place.Y, place.Width, place.Height);
        if (color is not null || fresh || flags != ClearFlags.Nothing) Device.Clear(color, fresh || flags != ClearFlags.Nothing);
    }

    /// <summary>Lets shaders read how far what was drawn so far lies.</summary>
    public void KeepDepth()
    {
        if (_depth.Depth == 0) return;
        _opaqueDepth = RenderTexture.GetTemporary(_depth.Width, _depth.Height, 24, RenderTextureFormat.Depth);
        Device.CopyDepth(_depth, _opaqueDepth);
        Device.OpaqueDepth = _opaqueDepth;
    }

    /// <summary>Lets post-processing and effects work on the picture, one after another; the last draws into the camera's place.</summary>
    public void Finish()
    {
        if (!_picture) return;
        Graphics.Place = place;
        if (_post is { } post) Pass((Component)post, _effects == 0, post, static (post, camera, from, to) => post.Draw(camera, from, to));
        var components = camera.Object.ComponentList;
        for (var i = 0; i < components.Count && _effects > 0; i++)
            if (components[i].IsOn && components[i] is IImageEffect effect)
                Pass(components[i], --_effects == 0, effect, static (effect, _, from, to) => effect.DrawEffect(from, to));
        // One that was there at first has gone.
        if (_effects > 0) Graphics.Blit(_picture, null);
        Graphics.Place = null;
    }

    public readonly void Release()
    {
        RenderTexture.ReleaseTemporary(_picture);
        RenderTexture.ReleaseTemporary(_opaqueDepth);
    }

    void FindWork()
    {
        foreach (var component in camera.Object.ComponentList)
        {
            if (!component.IsOn) continue;
            if (component is IPostProcess { HasWork: true } post) _post ??= post;
            if (component is IImageEffect) _effects++;
        }
    }

    void Pass<T>(Component component, bool last, T effect, Action<T, Camera, RenderTexture, RenderTexture?> draw)
    {
        var before = Device.Context;
        var from = _picture!;
        var to = last ? null : Take(0);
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
        _picture = to;
        RenderTexture.ReleaseTemporary(from);
    }

    readonly RenderTexture Take(int depthBits) =>
        RenderTexture.GetTemporary(place.Width, place.Height, depthBits, camera.HDR ? RenderTextureFormat.DefaultHDR : RenderTextureFormat.Default);
}
