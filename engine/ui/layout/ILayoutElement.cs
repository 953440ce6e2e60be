namespace Engine.UI;

/// <summary>
/// The sizes that an element wants on one axis; -1 means no preference. Among several elements on one object the highest priority
/// wins.
/// </summary>
public readonly record struct LayoutAnswer(float Min, float Preferred, float Flexible, int Priority);

/// <summary>A component that tells the layout groups how large its object should be.</summary>
public interface ILayoutElement
{
    /// <summary>Called from the children up, before <see cref="Width"/> is read.</summary>
    void MeasureWidth();

    /// <summary>The same for the height, when the widths are final.</summary>
    void MeasureHeight();

    LayoutAnswer Width { get; }
    LayoutAnswer Height { get; }
}
