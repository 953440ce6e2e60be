using System.IO;

namespace Engine;

/// <summary>Takes a picture. One that can't be read makes the request fail.</summary>
public sealed class TextureHandler : BufferHandler
{
    /// <summary>None until the request has ended well. It belongs to the caller.</summary>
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
