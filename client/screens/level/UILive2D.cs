using Engine;
using Engine.UI;

namespace KZ;

/// <summary>Holds the files of a flat animated figure. Nothing draws these; templates show their own model.</summary>
public sealed class UILive2D : ScriptComponent
{
    public TextAsset? mocFile, motionFile;
    public Texture2D[] textureFiles = [];
    public SceneObject? proxy;
    public Vector2 size;
    public bool onPostRender = true;

    public void SetRawImage(RawImage image) { }
}
