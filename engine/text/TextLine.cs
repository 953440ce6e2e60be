namespace Engine.UI;

/// <summary>One line of a text, in pixels.</summary>
public struct TextLine
{
    /// <summary>The number of its first character.</summary>
    public int First;

    public float Top, Height;

    internal float Width;
}
