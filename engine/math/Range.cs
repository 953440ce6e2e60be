namespace Engine;

/// <summary>Two limits between which a value is chosen each time. Templates write them as 0.5..2, or one value for both.</summary>
public struct Range<T>(T from, T to)
{
    public T from = from, to = to;

    public static implicit operator Range<T>(T value) => new(value, value);

    public override readonly string ToString() => $"{from}..{to}";
}
