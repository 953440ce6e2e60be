using System;

namespace Engine.UI;

public partial class Label
{
    /// <summary>What happens to a line that is longer than the label.</summary>
    public enum HorizontalWrap { Wrap, Overflow }

    /// <summary>What happens to lines below the label.</summary>
    public enum VerticalWrap { Cut, Overflow }

    [Flags]
    public enum Style { Normal, Bold, Italic, BoldItalic }

    internal const int DefaultFontSize = 24;
}
