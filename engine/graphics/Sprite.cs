namespace Engine;

/// <summary>A rectangle of a texture, with a pivot.</summary>
public sealed class Sprite : EngineObject, IPackedAsset
{
    [Saved("texture")] Texture? _texture;
    [Saved("rect")] Rect _rect;
    [Saved("pivot")] Vector2 _pivot = new(0.5f, 0.5f);
    [Saved("border")] Vector4 _border;
    [Saved("pixelsPerUnit")] float _pixelsPerUnit = 100;

    /// <summary>For assets that wait for their content.</summary>
    Sprite() { }

    /// <param name="rect">In pixels from the texture's lower left.</param>
    /// <param name="pivot">From 0, 0 in the lower left corner to 1, 1.</param>
    /// <param name="border">What keeps its size when the sprite is stretched: pixels from the left, bottom, right and top.</param>
    public Sprite(Texture texture, Rect rect, Vector2 pivot, float pixelsPerUnit = 100, Vector4 border = default)
    {
        _texture = texture;
        _rect = rect;
        _pivot = pivot;
        _pixelsPerUnit = pixelsPerUnit;
        _border = border;
        LastName = texture.Name;
    }

    public Texture? Texture => _texture;
    public Rect Rect => _rect;
    public Vector2 Pivot => _pivot;
    public Vector4 Border => _border;
    public float PixelsPerUnit => _pixelsPerUnit;

    /// <summary>Its rectangle in texture coordinates, from 0 to 1.</summary>
    public Rect Coordinates => _texture
        ? new(_rect.x / _texture.Width, _rect.y / _texture.Height, _rect.width / _texture.Width, _rect.height / _texture.Height)
        : default;

    /// <summary>Its rectangle around the pivot, in units of the scene.</summary>
    public Rect Extent => new(
        -_pivot.x * _rect.width / _pixelsPerUnit, -_pivot.y * _rect.height / _pixelsPerUnit,
        _rect.width / _pixelsPerUnit, _rect.height / _pixelsPerUnit);

    void IPackedAsset.Load(in AssetData data) => TreeReader.Fill(this, data);
}
