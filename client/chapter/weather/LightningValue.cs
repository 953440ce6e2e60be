namespace KZ;

/// <summary>A value that a flash moves from its start to its end and back.</summary>
public readonly struct LightningValue(float start, float end)
{
    public enum EaseType { Increase, Decrease }

    public readonly float fStartValue = start, fEndValue = end, fOffsetValue = end - start;

    /// <param name="delta">0 to 1.</param>
    public float Ease(float delta, EaseType type) => type switch
    {
        EaseType.Increase => EaseValueFromStart(delta),
        EaseType.Decrease => EaseValueFromEnd(delta),
        _ => 0,
    };

    public float EaseValueFromStart(float delta) => fStartValue + fOffsetValue * delta;
    public float EaseValueFromEnd(float delta) => fEndValue - fOffsetValue * delta;
}
