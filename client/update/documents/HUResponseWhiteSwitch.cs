namespace KZ;

/// <summary>Whether developers may put a device on the white list: then <see cref="open"/> is 1.</summary>
public sealed class HUResponseWhiteSwitch
{
    public int status = -1, open;
}
