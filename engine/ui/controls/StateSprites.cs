namespace Engine.UI;

/// <summary>The sprite that a control's image shows in each state. Null keeps the image's own sprite.</summary>
public struct StateSprites
{
    public Sprite? hovered, pressed, disabled;

    internal readonly Sprite? this[Selectable.State state] => state switch
    {
        Selectable.State.Hovered => hovered,
        Selectable.State.Pressed => pressed,
        Selectable.State.Disabled => disabled,
        _ => null,
    };
}
