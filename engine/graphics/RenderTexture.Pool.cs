using System.Collections.Generic;

namespace Engine;

public sealed partial class RenderTexture
{
    /// <summary>A pooled texture that was unused for this many frames is freed.</summary>
    const int KeptFrames = 60;

    static readonly Color s_loud = Color.Magenta;
    static readonly List<RenderTexture> s_free = [];

    bool _linear, _isTemporary;
    int _freeSince;

    /// <summary>For tests: fills textures whose contents are undefined with magenta.</summary>
    internal static bool Scrambles { get; set; }

    /// <summary>Rises when a temporary is released, so that a camera that still targets it notices.</summary>
    internal int Lease { get; private set; }

    static RenderTexture() => Game.Ended += static () => s_free.Clear();

    /// <summary>A pooled texture, to be returned with <see cref="ReleaseTemporary"/>. Its initial contents are undefined.</summary>
    public static RenderTexture GetTemporary(
        int width, int height, int depth = 0, RenderTextureFormat format = RenderTextureFormat.Default, bool linear = false) =>
        Take(width, height, depth, format, linear, 1);

    /// <summary>A temporary texture with several samples a pixel, for either colours or depth.</summary>
    internal static RenderTexture GetMultisampled(int width, int height, RenderTextureFormat format, int samples) =>
        Take(width, height, 0, format, false, samples);

    static RenderTexture Take(int width, int height, int depth, RenderTextureFormat format, bool linear, int samples)
    {
        (width, height) = (System.Math.Max(width, 1), System.Math.Max(height, 1));
        depth = depth > 0 || format == RenderTextureFormat.Depth ? DepthBits : 0;
        for (var i = s_free.Count - 1; i >= 0; i--)
        {
            var free = s_free[i];
            if (free.Width != width || free.Height != height || free.Samples != samples) continue;
            if (free.Depth != depth || free.Format != format || free._linear != linear) continue;
            s_free.RemoveAt(i);
            free._freeSince = 0;
            free.Discard();
            return free;
        }
        return new(width, height, depth, format) { Samples = samples, _isTemporary = true, _linear = linear, LastName = "Temporary" };
    }

    public static void ReleaseTemporary(RenderTexture? texture)
    {
        if (!texture) return;
        if (!texture._isTemporary || texture._freeSince != 0)
        {
            Log.Warning($"{texture.Name}: {(texture._isTemporary ? "released a second time" : "is no temporary texture")}");
            return;
        }
        texture.Lease++;
        texture._freeSince = Time.Frame + 1;
        texture.SetDefaults();
        s_free.Add(texture);
    }

    /// <summary>Resets what the last user may have changed.</summary>
    void SetDefaults()
    {
        LastName = "Temporary";
        Wrap = TextureWrap.Clamp;
        Filter = TextureFilter.Bilinear;
        if (AutoMipMaps) AutoMipMaps = false;
    }

    [FramePart(Phase.Present, 100)]
    static void FreeUnused()
    {
        for (var i = s_free.Count - 1; i >= 0; i--)
        {
            if (Time.Frame - s_free[i]._freeSince < KeptFrames) continue;
            SceneObject.DestroyNow(s_free[i]);
            s_free.RemoveAt(i);
        }
        DeviceObject.FreeLost();
    }
}
