namespace KZ;

/// <summary>What a screen is given when it is opened.</summary>
public sealed class UIParameter
{
    public string? msgName, strParam1, strParam2;
    public int intParam1, intParam2;
}
