using System.IO;

namespace Engine;

/// <summary>Decodes the response as a picture. One that can't be decoded makes the request fail.</summary>
public sealed class TextureHandler : BufferHandler
{
    /// <summary>Null until the request has succeeded. The caller owns the texture and must destroy it.</summary>
    public Texture2D? Texture { get; private set; }

    protected internal override void CompleteContent()
    {
        var texture = new Texture2D(2, 2);
        if (texture.LoadPicture(Received)) Texture = texture;
        else
        {
            SceneObject.DestroyNow(texture);
            throw new InvalidDataException("The answer is no picture");
        }
    }
}
