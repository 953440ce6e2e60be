namespace Engine.UI;

/// <summary>Tells the layout groups what its object wants, before its other components do. -1 leaves it to them.</summary>
public sealed class LayoutElement : LayoutComponent, ILayoutElement
{
    /// <summary>The groups pass its object over.</summary>
    [Saved] public bool IgnoresLayout { get; set => Change(ref field, value); }

    [Saved] public float MinWidth { get; set => Change(ref field, value); } = -1;
    [Saved] public float PreferredWidth { get; set => Change(ref field, value); } = -1;

    /// <summary>Its weight when spare room is shared out.</summary>
    [Saved] public float FlexibleWidth { get; set => Change(ref field, value); } = -1;

    [Saved] public float MinHeight { get; set => Change(ref field, value); } = -1;
    [Saved] public float PreferredHeight { get; set => Change(ref field, value); } = -1;
    [Saved] public float FlexibleHeight { get; set => Change(ref field, value); } = -1;

    /// <summary>Graphics and groups have 0.</summary>
    [Saved] public int Priority { get; set => Change(ref field, value); } = 1;

    public LayoutAnswer Width => new(MinWidth, PreferredWidth, FlexibleWidth, Priority);
    public LayoutAnswer Height => new(MinHeight, PreferredHeight, FlexibleHeight, Priority);

    public void MeasureWidth() { }
    public void MeasureHeight() { }
}
