namespace Engine.UI;

/// <summary>What the image of a control shows in place of its own sprite; none leaves that.</summary>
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
