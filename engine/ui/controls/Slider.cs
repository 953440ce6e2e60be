using System;
using Engine.Events;

namespace Engine.UI;

/// <summary>Shows a value between two limits as a bar, a handle or both, and lets the pointer change it.</summary>
public class Slider : SlidingControl
{
    public enum Direction { LeftToRight, RightToLeft, BottomToTop, TopToBottom }

    public class ChangeEvent : WiredEvent<float>;

    [Saved("value")] float _value;

    /// <summary>Always within the limits. NaN is treated as <see cref="Min"/>.</summary>
    [Message] public float Value { get => Hold(_value); set => Set(value, true); }

    [Saved] public float Min { get; set => ChangeLimit(ref field, value); }
    [Saved] public float Max { get; set => ChangeLimit(ref field, value); } = 1;
    [Saved] public bool WholeNumbers { get; set => ChangeLimit(ref field, value); }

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

    /// <summary>Reaches from the start of the track to the value. It can be replaced at any time.</summary>
    [Saved]
    public RectTransform? Fill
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

    private protected override float Share { get => Maths.InverseLerp(Min, Max, Value); set => Value = Maths.Lerp(Min, Max, value); }

    private protected override RectTransform Track => !Handle && Fill && Fill.Parent is RectTransform track ? track : base.Track;

    public void SetSilently(float value) => Set(value, false);

    private protected override void PlaceParts(float start, float end)
    {
        base.PlaceParts(start, end);
        if (Fill) Span(Fill, 0, start);
    }

    float Hold(float value) => float.IsNaN(value) ? Min : MathF.Max(Min, MathF.Min(Max, WholeNumbers ? MathF.Round(value) : value));

    void Set(float value, bool tell)
    {
        var last = Value;
        _value = Hold(value);
        if (_value == last) return;
        Place();
        if (tell) Changed.Invoke(_value);
    }

    void ChangeLimit<T>(ref T member, T value)
    {
        var last = Value;
        member = value;
        if (!IsCreated) return;
        _value = Value;
        Place();
        if (_value != last) Changed.Invoke(_value);
    }
}
