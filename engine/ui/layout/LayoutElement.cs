namespace Engine.UI;

/// <summary>Overrides the sizes that the object's other components ask of the layout groups. -1 leaves a value to them.</summary>
public sealed class LayoutElement : LayoutComponent, ILayoutElement
{
    /// <summary>Whether the layout groups skip its object.</summary>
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
