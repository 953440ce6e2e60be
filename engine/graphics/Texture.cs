using Silk.NET.OpenGL;

namespace Engine;

/// <summary>A picture that materials show. Its lowest row comes first.</summary>
public abstract class Texture : EngineObject
{
    TextureWrap _wrap;
    TextureFilter _filter = TextureFilter.Bilinear;
    bool _sampled;

    /// <summary>Made at first use.</summary>
    private protected DeviceObject? Pixels;

    public int Width { get; private protected set; }
    public int Height { get; private protected set; }

    /// <summary>Whether it has mip maps, for distant surfaces and for shaders that read by level.</summary>
    public bool HasMipMaps { get; private protected set; }

    public TextureWrap Wrap
    {
        get => _wrap;
        set
        {
            _wrap = value;
            _sampled = false;
        }
    }

    public TextureFilter Filter
    {
        get => _filter;
        set
        {
            _filter = value;
            _sampled = false;
        }
    }

    /// <summary>The size of a pixel in texture coordinates.</summary>
    public Vector2 TexelSize => new(1f / Width, 1f / Height);

    /// <summary>Brings the device's copy up to date.</summary>
    private protected abstract void Prepare();

    internal virtual void Bind(int unit)
    {
        Prepare();
        if (!_sampled) SetSampling();
        Device.BindTexture(unit, Pixels!.Name);
    }

    /// <summary>Takes a new device texture, whose wrap and filter are set at the next bind.</summary>
    private protected void Replace(DeviceObject? pixels)
    {
        Pixels = pixels;
        _sampled = false;
    }

    internal override void Release()
    {
        Pixels?.Free();
        Pixels = null;
    }

    void SetSampling()
    {
        var wrap = (int)(_wrap switch
        {
            TextureWrap.Clamp => TextureWrapMode.ClampToEdge,
            TextureWrap.Mirror => TextureWrapMode.MirroredRepeat,
            _ => TextureWrapMode.Repeat,
        });
        var far = (_filter, HasMipMaps) switch
        {
            (TextureFilter.Point, false) => TextureMinFilter.Nearest,
            (TextureFilter.Point, true) => TextureMinFilter.NearestMipmapNearest,
            (_, false) => TextureMinFilter.Linear,
            (TextureFilter.Trilinear, true) when !Device.IsSoftware => TextureMinFilter.LinearMipmapLinear,
            _ => TextureMinFilter.LinearMipmapNearest,
        };
        var near = _filter == TextureFilter.Point ? TextureMagFilter.Nearest : TextureMagFilter.Linear;
        var gl = Device.Edit(Pixels!.Name);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapS, wrap);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapT, wrap);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)far);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, (int)near);
        _sampled = true;
    }
}
