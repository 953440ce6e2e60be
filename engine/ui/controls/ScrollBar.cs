using Engine.Events;

namespace Engine.UI;

/// <summary>Shows which part of something longer is seen, and lets the pointer choose it.</summary>
public class ScrollBar : SlidingControl
{
    public enum Direction { LeftToRight, RightToLeft, BottomToTop, TopToBottom }

    public class ChangeEvent : WiredEvent<float>;

    [Saved("value")] float _value;

    /// <summary>From 0 at the start to 1 at the end.</summary>
    [Message] public float Value { get => Maths.Clamp01(_value); set => Set(value, true); }

    /// <summary>How much of the whole is seen, from 0 to 1.</summary>
    [Saved, Message]
    public float Size
    {
        get;
        set
        {
            field = Maths.Clamp01(value);
            Place();
        }
    } = 0.2f;

    [Saved]
    public Direction Runs
    {
        get;
        set
        {
            field = value;
            Place();
        }
    }

    /// <summary>Raised with the new value, only when it differs from the old one.</summary>
    [Saved] public ChangeEvent Changed { get; set; } = new();

    private protected override Way Course => (Way)Runs;
    private protected override float Share { get => Value; set => Value = value; }
    private protected override float Length => Size;

    public void SetSilently(float value) => Set(value, false);

    void Set(float value, bool tell)
    {
        value = Maths.Clamp01(value);
        if (value == Value) return;
        _value = value;
        Place();
        if (tell) Changed.Invoke(value);
    }
}
