namespace Engine.UI;

enum RunKind : byte { Text, Tag, Box }

/// <summary>Neighbouring characters that look alike.</summary>
struct TextRun
{
    public int First, End;
    public RunKind Kind;

    /// <summary>Below 0 that of the whole text.</summary>
    public float Size;

    /// <summary>Of a box, in sizes.</summary>
    public float Width;

    public Label.Style Style;
    public Color32 Color;
}
