namespace Engine.Pointers;

/// <summary>Turns what fingers, mouse and keys do into events of the objects under them.</summary>
public static partial class EventSystem
{
    /// <summary>Who gets the keys.</summary>
    public static SceneObject? Focused { get; private set; }

    /// <summary>Gives the keys to the <see cref="IKeyTarget"/> of an object, or to nobody.</summary>
    public static void Focus(SceneObject? target)
    {
        if (!target) target = null;
        if (ReferenceEquals(Focused, target)) return;
        var last = Focused;
        Focused = target;
        Send<IKeyTarget>(last, static keys => keys.OnFocusLost());
        // Whoever has just lost it may have given it to somebody else.
        if (ReferenceEquals(Focused, target)) Send<IKeyTarget>(target, static keys => keys.OnFocusGained());
    }
}
