using Message;

namespace KZ;

/// <summary>What the development server has sent about the player.</summary>
public sealed class KZVeltraSharedData : SingletonPtr<KZVeltraSharedData>
{
    /// <summary>From the last reply; null before the first and when that had none.</summary>
    public Properties? netProps;

    public string? sName;
}
