namespace KZ;

/// <summary>The item of a <see cref="UIInternalBuffIconCell"/>.</summary>
public sealed class UIBuffStatusObject
{
    /// <summary>The <see cref="SDUIFrame"/> row of the icon.</summary>
    public string sBuffResId = "";

    /// <summary>The layers of all buffs with this id.</summary>
    public int sBufCnt;
}
