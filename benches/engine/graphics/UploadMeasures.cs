/*
 * Times the upload of a changed 1280 x 720 picture through the engine's texture against a bare
 * TexSubImage2D of as many bytes. Both end in FinishDrawing, so that they are timed to the same
 * point.
 */
using Engine;
using Silk.NET.OpenGL;

namespace Bench.engine.graphics;

/// <summary>A texture that gets a new picture each frame, as a video gives them.</summary>
public sealed unsafe class UploadMeasures : MeasuredGame
{
    readonly Texture2D _texture = new(1280, 720, mipMaps: false);
    readonly byte[] _picture = new byte[1280 * 720 * 4];
    readonly DeviceObject _bare;

    public UploadMeasures() : base(Display.OffScreen) => _bare = Device.MakeTarget(RenderTextureFormat.Default, 1280, 720);

    [Measure("new picture for a texture, 1280 x 720", Peer = nameof(BareUpload), Target = 1.2, TargetBytes = 0)]
    public void Upload()
    {
        // One changed byte makes each run's picture differ from the last.
        _texture.Bytes[0]++;
        _texture.Apply();
        _texture.Bind(0);
        FinishDrawing();
    }

    public void BareUpload()
    {
        // Pinned, since the collector could otherwise move the array while GL reads from it.
        fixed (byte* first = _picture)
            Device.Edit(_bare.Name).TexSubImage2D(
                TextureTarget.Texture2D, 0, 0, 0, 1280, 720, PixelFormat.Rgba, PixelType.UnsignedByte, first);
        FinishDrawing();
    }
}
