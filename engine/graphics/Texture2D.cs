using System;
using System.Numerics;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>
/// A texture whose pixels can be read and changed: loaded from a picture or made by code. Changed pixels show after <see cref="Apply()"/>.
/// </summary>
public sealed partial class Texture2D : Texture, IPackedAsset
{
    /// <summary>In bytes. A smaller picture isn't worth the wait when it is drawn again.</summary>
    const int Large = 1 << 21;

    /// <summary>Null while only the device has the pixels. They are decoded again from <see cref="_packed"/> when they are needed.</summary>
    byte[]? _bytes = [];

    /// <summary>The packed picture of a bundle; empty when code has made the pixels, or may have changed them.</summary>
    ReadOnlyMemory<byte> _packed;

    /// <summary>When it was last drawn, or fetched for that.</summary>
    double _lastUse;

    /// <summary>The dirty rectangle, which is yet to be uploaded.</summary>
    int _left, _bottom, _right, _top;

    /// <summary>An upload on another thread, which the next draw takes over.</summary>
    TextureUpload? _upload;

    /// <summary>For assets that wait for their content.</summary>
    Texture2D() { }

    public Texture2D(int width, int height, TextureFormat format = TextureFormat.RGBA32, bool mipMaps = true)
    {
        if (!Picture.Fits(width, height)) throw new ArgumentOutOfRangeException(nameof(width), $"A texture can't be {width} x {height}");
        HasMipMaps = mipMaps;
        Reset(width, height, format, new byte[width * height * SizeOf(format)]);
    }

    public TextureFormat Format { get; private set; }

    /// <summary>The pixel bytes themselves, lowest row first, for direct writing. From then on they stay in memory.</summary>
    public Span<byte> Bytes
    {
        get
        {
            RequireAlive();
            // The upload thread may still be reading the pixels, and drops them afterwards.
            TakeUpload();
            var bytes = Decode();
            _packed = default;
            return bytes;
        }
    }

    /// <summary>Uploads all pixels at the next draw.</summary>
    public void Apply() => Apply(0, 0, Width, Height);

    /// <summary>Uploads a rectangle of pixels at the next draw.</summary>
    public void Apply(int x, int y, int width, int height)
    {
        RequireAlive();
        if (x < 0 || y < 0 || width < 0 || height < 0 || width > Width - x || height > Height - y)
        {
            var reason = $"{LastName}: {width} x {height} pixels at {x}, {y} reach beyond {Width} x {Height}";
            throw new ArgumentOutOfRangeException(nameof(x), reason);
        }
        if (_right == _left) (_left, _bottom, _right, _top) = (x, y, x + width, y + height);
        else
        {
            _left = Math.Min(_left, x);
            _bottom = Math.Min(_bottom, y);
            _right = Math.Max(_right, x + width);
            _top = Math.Max(_top, y + height);
        }
    }

    /// <summary>
    /// Replaces size and pixels by those of a PNG or JPEG file. For a file that isn't a picture, the texture gets 2 x 2 pixels and the result
    /// is false.
    /// </summary>
    public bool LoadPicture(ReadOnlySpan<byte> file)
    {
        RequireAlive();
        var pixels = Picture.Decode(file, out var width, out var height, out _);
        if (pixels is null) Reset(2, 2, TextureFormat.RGBA32, new byte[16]);
        else Reset(width, height, TextureFormat.RGBA32, pixels);
        return pixels is not null;
    }

    public byte[] EncodePng() =>
        Picture.Encode(Format == TextureFormat.RGBA32 ? Bytes : MemoryMarshal.AsBytes(GetPixels().AsSpan()), Width, Height);

    /// <summary>
    /// Frees what a picture of a bundle takes of the device's memory. It comes back when it is drawn, or before that with
    /// <see cref="Prefetch"/>. Does nothing to a texture that code has made or changed.
    /// </summary>
    public void Evict()
    {
        RequireAlive();
        if (_packed.IsEmpty) return;
        Release();
        _bytes = null;
    }

    /// <summary>
    /// Begins to decode and upload a picture that the device lacks, on another thread. The first draw would otherwise do it.
    /// </summary>
    public void Prefetch()
    {
        RequireAlive();
        _lastUse = Time.ExactNow;
        if (IsMissing) BeginUpload();
    }

    /// <summary>Whether it is large, and the present scene has neither shown nor fetched it.</summary>
    internal bool IsIdle => Width * Height * SizeOf(Format) >= Large && _lastUse < Time.SceneStart;

    /// <summary>Whether its first draw would have to wait for the upload thread.</summary>
    internal bool IsUploading => _upload is { IsDone: false };

    /// <summary>Whether the device lacks this picture of a bundle, and no upload has begun.</summary>
    internal bool IsMissing => !_packed.IsEmpty && _upload is null && Pixels is not { IsAlive: true };

    void IPackedAsset.Decode(ReadOnlyMemory<byte> bytes)
    {
        DecodeLater(bytes);
        Decode();
        BeginUpload();
    }

    /// <summary>Takes a packed picture, whose pixels are decoded when they are needed.</summary>
    internal void DecodeLater(ReadOnlyMemory<byte> bytes)
    {
        PackedPicture.Read(bytes.Span, this);
        _packed = bytes;
        _left = _right = 0;
    }

    /// <summary>Callable from any thread, as long as no other one uses the texture.</summary>
    internal byte[] Decode() => _bytes ??= PackedPicture.Decode(_packed.Span);

    void BeginUpload()
    {
        _lastUse = Time.ExactNow;
        _upload = TextureUploads.Add(this);
    }

    void IPackedAsset.Load(in AssetData data) { }

    internal void Reset(int width, int height, TextureFormat format, byte[]? bytes, bool? mipMaps = null)
    {
        TakeUpload();
        if (Width != width || Height != height || Format != format)
        {
            Release();
            // Makes every shader program upload its texel sizes again.
            Shader.Globals.Touch();
        }
        (Width, Height) = (width, height);
        Format = format;
        _bytes = bytes;
        _packed = default;
        HasMipMaps = mipMaps ?? HasMipMaps;
        (_left, _bottom, _right, _top) = (0, 0, width, height);
    }

    static int SizeOf(TextureFormat format) => format switch { TextureFormat.RGBA32 => 4, TextureFormat.RGB24 => 3, _ => 1 };

    internal override void Release()
    {
        TakeUpload();
        base.Release();
    }

    /// <summary>Makes the whole texture in the context of the calling thread, for which no binding is cached.</summary>
    internal DeviceObject Make(GL gl)
    {
        var made = new DeviceObject(DeviceObject.Kind.Texture, gl.GenTexture());
        gl.BindTexture(TextureTarget.Texture2D, made.Name);
        Fill(gl, Decode());
        gl.BindTexture(TextureTarget.Texture2D, 0);
        // Other contexts see the pixels only when this one has finished.
        gl.Finish();
        _bytes = null;
        return made;
    }

    internal override void Bind(int unit)
    {
        if (!_packed.IsEmpty && Warming.Notes(this)) White.Bind(unit);
        else
        {
            _lastUse = Time.ExactNow;
            base.Bind(unit);
        }
    }

    private protected override void Prepare()
    {
        TakeUpload();
        var made = Pixels is { IsAlive: true };
        if (made && _left == _right) return;
        var bytes = Decode();
        if (made)
        {
            var gl = Device.Edit(Pixels!.Name);
            Upload(gl, bytes);
            if (HasMipMaps) UploadMipMaps(gl, bytes);
        }
        else
        {
            Replace(new(DeviceObject.Kind.Texture, Device.GL.GenTexture()));
            Fill(Device.Edit(Pixels!.Name), bytes);
        }
        _left = _right = 0;
        if (!_packed.IsEmpty) _bytes = null;
    }

    void TakeUpload()
    {
        if (_upload is null) return;
        var made = _upload.Take();
        _upload = null;
        if (made is not null) Replace(made);
    }

    /// <summary>Uploads all pixels to the bound texture, which is new.</summary>
    unsafe void Fill(GL gl, byte[] bytes)
    {
        var (inner, outer) = Layout;
        // Drivers that know the number of mipmaps make room for all at once. Otherwise they move the texture when the second one comes.
        var levels = HasMipMaps ? BitOperations.Log2((uint)Math.Max(Width, Height)) : 0;
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMaxLevel, levels);
        fixed (byte* first = bytes)
            gl.TexImage2D(TextureTarget.Texture2D, 0, inner, (uint)Width, (uint)Height, 0, outer, PixelType.UnsignedByte, first);
        if (HasMipMaps) UploadMipMaps(gl, bytes);
        if (Format != TextureFormat.Alpha8) return;
        ReadOnlySpan<int> white = [(int)GLEnum.One, (int)GLEnum.One, (int)GLEnum.One, (int)GLEnum.Red];
        fixed (int* channels = white) gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureSwizzleRgba, channels);
    }

    unsafe void Upload(GL gl, byte[] bytes)
    {
        gl.PixelStore(PixelStoreParameter.UnpackRowLength, Width);
        fixed (byte* first = &bytes[(_bottom * Width + _left) * SizeOf(Format)])
            gl.TexSubImage2D(TextureTarget.Texture2D, 0, _left, _bottom, (uint)(_right - _left), (uint)(_top - _bottom),
                Layout.Outer, PixelType.UnsignedByte, first);
        gl.PixelStore(PixelStoreParameter.UnpackRowLength, 0);
    }

    (InternalFormat Inner, PixelFormat Outer) Layout => Format switch
    {
        TextureFormat.RGBA32 => (InternalFormat.Rgba8, PixelFormat.Rgba),
        TextureFormat.RGB24 => (InternalFormat.Rgb8, PixelFormat.Rgb),
        _ => (InternalFormat.R8, PixelFormat.Red),
    };
}
