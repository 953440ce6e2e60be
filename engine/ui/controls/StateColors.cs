namespace Engine.UI;

/// <summary>What a control multiplies the colour of its graphic with in each state, and how long it takes to get there.</summary>
public struct StateColors()
{
    public Color normal = Color.White;
    public Color hovered = new(0.96f, 0.96f, 0.96f);
    public Color pressed = new(0.78f, 0.78f, 0.78f);
    public Color disabled = new(0.78f, 0.78f, 0.78f, 0.5f);
    public float fadeSeconds = 0.1f;

    internal readonly Color this[Selectable.State state] => state switch
    {
        Selectable.State.Hovered => hovered,
        Selectable.State.Pressed => pressed,
        Selectable.State.Disabled => disabled,
        _ => normal,
    };
}
