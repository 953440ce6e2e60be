namespace KZ;

/// <summary>The id that this device goes by.</summary>
public sealed class KZLocalId : KZSerializable<KZLocalId>
{
    public string deviceId = "";
}
