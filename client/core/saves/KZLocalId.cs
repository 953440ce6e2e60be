namespace KZ;

/// <summary>The saved id of this device.</summary>
public sealed class KZLocalId : KZSerializable<KZLocalId>
{
    public string deviceId = "";
}
