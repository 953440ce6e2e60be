namespace Engine;

/// <summary>A sprite that is shown from a time on.</summary>
public sealed class SpriteKey
{
    public float time;
    public Sprite? sprite;
}
