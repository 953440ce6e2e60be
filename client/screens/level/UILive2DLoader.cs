using Engine;
using Engine.UI;

namespace KZ;

/// <summary>
/// Shows a live model in the image beside it. The model's template has a camera, and a copy of it stands far away from the scene for
/// as long as this object is active.
/// </summary>
public sealed class UILive2DLoader : ScriptComponent
{
    public SceneObject? live2dModelObject;

    /// <summary>What the model's camera draws into. Without one, the loader makes one as large as its image.</summary>
    public RenderTexture? live2dRt;

    /// <summary>How far from its own place the model stands.</summary>
    public Vector3 pos = new(1000, 1000, 0);

    SceneObject? _live2dInstance;
    RawImage? _rawImg;
    RenderTexture? _ownTexture;

    protected override void CreateStep()
    {
        _rawImg = Get<RawImage>();
        if (!live2dRt) live2dRt = _ownTexture = MakeTexture();
        if (live2dModelObject)
        {
            _live2dInstance = SceneObject.Copy(live2dModelObject);
            _live2dInstance.Transform.Position += pos;
            var camera = _live2dInstance.GetBelow<Camera>();
            if (camera) camera.TargetTexture = live2dRt;
        }
        if (_rawImg && live2dRt) _rawImg.Texture = live2dRt;
    }

    protected override void EnableStep() => Show(true);

    protected override void DisableStep() => Show(false);

    protected override void DestroyStep()
    {
        if (_live2dInstance) SceneObject.Destroy(_live2dInstance);
        if (_ownTexture) SceneObject.Destroy(_ownTexture);
    }

    void Show(bool shown)
    {
        if (_live2dInstance) _live2dInstance.SetActive(shown);
    }

    /// <summary>As large as the image is on the screen. Null without an image.</summary>
    RenderTexture? MakeTexture()
    {
        const int DepthBits = 24;
        if (!_rawImg) return null;
        var size = _rawImg.RectTransform.Rect.Size * (_rawImg.Canvas ? _rawImg.Canvas.ScaleFactor : 1);
        return new((int)size.x, (int)size.y, DepthBits);
    }
}
