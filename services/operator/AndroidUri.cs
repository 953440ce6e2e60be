namespace Services;

/// <summary>An address on the Java side, which takes any text for one.</summary>
sealed record AndroidUri(string Text)
{
    public static AndroidUri parse(string text) => new(text);
}
