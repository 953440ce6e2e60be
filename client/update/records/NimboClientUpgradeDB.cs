namespace Nimbo;

/// <summary>Which build of the client the downloads on this device belong to.</summary>
public sealed class NimboClientUpgradeDB
{
    public int storageBinVersion, preBinVersion;

    public void SetBinVersion(int version)
    {
        preBinVersion = storageBinVersion;
        storageBinVersion = version;
    }
}
