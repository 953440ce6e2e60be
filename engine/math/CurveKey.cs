namespace Engine;

/// <summary>A point of a <see cref="Curve"/>, with its slope on either side; an infinite slope makes a step.</summary>
public struct CurveKey(float time, float value, float inTangent = 0, float outTangent = 0)
{
    public float time = time, value = value, inTangent = inTangent, outTangent = outTangent;

    public override readonly string ToString() => $"({time}, {value}, in {inTangent}, out {outTangent})";
}
