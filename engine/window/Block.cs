namespace Engine;

/// <summary>A coloured rectangle around its object's position. One unit is a pixel, and the scene's origin lies in the middle of the screen.</summary>
public sealed class Block : Behaviour
{
    [Saved("size")] public Vector2 Size { get; set; } = new(100, 100);
    [Saved("color")] public Color Color { get; set; } = Color.White;

    internal override void OnSwitchedOn() => BlockPainter.Blocks.Add(this);
    internal override void OnSwitchedOff() => BlockPainter.Blocks.Remove(this);
}
