using System;

namespace Engine;

public sealed partial class Camera
{
    /// <summary>
    /// A texture that was assigned. It is still treated as assigned once it is destroyed or released, since null would mean the screen.
    /// </summary>
    readonly struct Choice(RenderTexture? texture)
    {
        readonly int _lease = ReferenceEquals(texture, null) ? 0 : texture.Lease;

        public RenderTexture? Texture => texture;
        public bool IsMade => !ReferenceEquals(texture, null);
        public bool IsGone => IsMade && (!texture || texture.Lease != _lease);
    }

    Choice _target, _color, _depth;
    bool _effectsFollow;
    bool _reported;

    /// <summary>
    /// The texture that it renders into; null for the screen. Once that texture is destroyed or released, the camera draws nothing.
    /// </summary>
    [Saved("target")]
    public RenderTexture? TargetTexture
    {
        get => _target.Texture;
        set
        {
            RequireAlive();
            _target = new(value);
            _reported = false;
        }
    }

    /// <summary>Whether it renders into a texture rather than to the screen.</summary>
    internal bool HasOwnTarget => _target.IsMade;

    /// <summary>
    /// Renders into the colour buffer of one texture and the depth buffer of another. The target then gets only what an
    /// <see cref="IImageEffect"/> writes to it. For null, the target's own buffer is used.
    /// </summary>
    /// <param name="effectsFollow">Whether post-processing and image effects write to the colour buffer too, not to the target.</param>
    public void SetBuffers(RenderTexture? color, RenderTexture? depth, bool effectsFollow = false)
    {
        RequireAlive();
        _color = new(color);
        _depth = new(depth);
        _effectsFollow = effectsFollow;
        _reported = false;
    }

    /// <summary>The texture whose colour buffer it renders into, if <see cref="SetBuffers"/> has set one.</summary>
    public RenderTexture? ColorBuffer => _color.Texture;

    /// <summary>The viewport's size in pixels. On the screen these are the window's pixels, whatever size is rendered.</summary>
    public int PixelWidth => (int)PixelRect.width;
    public int PixelHeight => (int)PixelRect.height;

    /// <summary>Where its picture lies on the target.</summary>
    public Rect PixelRect
    {
        get
        {
            var (width, height) = _target.IsMade ? (_target.Texture!.Width, _target.Texture.Height) : (Screen.Width, Screen.Height);
            var (x, y, w, h) = Pixels(width, height);
            return new(x, y, w, h);
        }
    }

    /// <summary>The viewport on a target, never beyond its edges.</summary>
    DrawPlace PlaceOn(RenderTexture target)
    {
        var (x, y, width, height) = Pixels(target.Width, target.Height);
        return new(target, x, y, width, height);
    }

    (int X, int Y, int Width, int Height) Pixels(int width, int height)
    {
        var (left, right) = (Edge(Viewport.x, width), Edge(Viewport.XMax, width));
        var (bottom, top) = (Edge(Viewport.y, height), Edge(Viewport.YMax, height));
        return (left, bottom, Math.Max(right - left, 0), Math.Max(top - bottom, 0));

        static int Edge(float share, int size) => (int)MathF.Round(Math.Clamp(share, 0, 1) * size);
    }

    /// <summary>False when an assigned texture was destroyed or released. Warns once.</summary>
    bool HasTarget()
    {
        if (!_target.IsGone && !_color.IsGone && !_depth.IsGone) return true;
        if (!_reported) Log.Warning($"{Describe()}: its target was released, so it draws nothing until it gets another");
        _reported = true;
        return false;
    }
}
