namespace Engine.UI;

enum RunKind : byte { Text, Tag, Box }

/// <summary>Neighbouring characters that look alike.</summary>
struct TextRun
{
    public int First, End;
    public RunKind Kind;

    /// <summary>Negative means the font size of the whole text.</summary>
    public float Size;

    /// <summary>The width of a box, as a multiple of its size.</summary>
    public float Width;

    public Label.Style Style;
    public Color32 Color;
}
