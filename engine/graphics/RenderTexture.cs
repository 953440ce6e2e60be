using System;
using System.Collections.Generic;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>A texture that cameras and effects draw into. A new one is transparent black.</summary>
public sealed partial class RenderTexture : Texture
{
    // Every depth buffer has 24 bits and a stencil, so that masks work in every target.
    const int DepthBits = 24;

    /// <summary>One framebuffer for each depth buffer that this texture was drawn with, its own included.</summary>
    readonly List<(DeviceObject? Depth, DeviceObject Framebuffer)> _framebuffers = [];

    DeviceObject? _depth;
    bool _autoMipMaps;

    /// <summary>The value of <see cref="Draws"/> when the mip maps were last generated.</summary>
    int _copied = -1;

    /// <param name="depth">Bits of depth: 0 for none.</param>
    public RenderTexture(int width, int height, int depth = 0, RenderTextureFormat format = RenderTextureFormat.Default)
    {
        (Width, Height) = (Math.Max(width, 1), Math.Max(height, 1));
        if (!Picture.Fits(Width, Height))
            throw new ArgumentOutOfRangeException(nameof(width), $"A render texture can't be {width} x {height}");
        Depth = depth > 0 || format == RenderTextureFormat.Depth ? DepthBits : 0;
        Format = format;
        Wrap = TextureWrap.Clamp;
    }

    public int Depth { get; }
    public RenderTextureFormat Format { get; }

    /// <summary>Whether mip maps are generated again whenever the picture has changed.</summary>
    public bool AutoMipMaps
    {
        get => _autoMipMaps;
        set
        {
            HasMipMaps = value;
            _autoMipMaps = value;
            _copied = -1;
            Replace(Pixels);
        }
    }

    /// <summary>The samples a pixel that were requested. Only cameras use more than 1; see <see cref="Multisampling"/>.</summary>
    internal int Samples { get; private init; } = 1;

    /// <summary>The samples a pixel that the device has given it; known once it has been drawn into.</summary>
    internal int ActualSamples { get; private set; } = 1;

    /// <summary>Counts the draws and clears into it.</summary>
    internal int Draws { get; set; }

    /// <summary>The current target; null for the screen.</summary>
    public static RenderTexture? Active
    {
        get => Device.Context.Target != ScreenPicture.Texture ? Device.Context.Target : null;
        set => Device.SetTarget(ReferenceEquals(value, null) ? ScreenPicture.Texture : value);
    }

    /// <summary>Whether this machine can draw into textures of a format.</summary>
    public static bool Supports(RenderTextureFormat format) => !Device.IsOpen || Device.CanDrawInto(format);

    /// <summary>Says that the contents are no longer needed; they are undefined until it is drawn into again.</summary>
    public void Discard()
    {
        if (Scrambles) Fill(s_loud);
    }

    internal uint Framebuffer(RenderTexture? lender)
    {
        RequireAlive();
        Make();
        if (lender) lender.Make();
        var depth = lender ? lender._depth : _depth;
        foreach (var (with, framebuffer) in _framebuffers)
            if (ReferenceEquals(with, depth)) return framebuffer.Name;
        _framebuffers.RemoveAll(static f => f.Depth is { IsAlive: false });
        var color = Format == RenderTextureFormat.Depth ? 0 : Pixels!.Name;
        var made = new DeviceObject(DeviceObject.Kind.Framebuffer, Device.MakeFramebuffer(color, depth?.Name ?? 0));
        _framebuffers.Add((depth, made));
        return made.Name;
    }

    /// <summary>A multisampled texture has no wrap or filter: shaders fetch its samples one by one.</summary>
    internal override void Bind(int unit)
    {
        if (Samples == 1) base.Bind(unit);
        else Device.BindTexture(unit, Pixels!.Name, TextureTarget.Texture2DMultisample);
    }

    internal override void Release()
    {
        base.Release();
        _depth?.Free();
        foreach (var (_, framebuffer) in _framebuffers) framebuffer.Free();
        _framebuffers.Clear();
        _depth = null;
    }

    private protected override void Prepare()
    {
        Make();
        if (!_autoMipMaps || _copied == Draws) return;
        Device.Edit(Pixels!.Name).GenerateMipmap(TextureTarget.Texture2D);
        _copied = Draws;
    }

    void Make()
    {
        if (Pixels is { IsAlive: true }) return;
        Release();
        if (Depth > 0) _depth = Device.MakeTarget(RenderTextureFormat.Depth, Width, Height, Samples);
        Replace(Format == RenderTextureFormat.Depth ? _depth : Device.MakeTarget(Format, Width, Height, Samples));
        if (Samples > 1) ActualSamples = Device.SampleCountOf(Pixels!);
        Fill(Color.Clear);
    }

    void Fill(Color color)
    {
        var before = Device.Context;
        Device.SetTarget(this);
        Device.Clear(color, true);
        Device.Restore(before);
    }
}
