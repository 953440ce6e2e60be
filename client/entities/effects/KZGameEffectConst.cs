namespace KZ;

public static class KZGameEffectConst
{
    /// <summary>The name of the node at a holder's feet.</summary>
    public const string KZ_EF_BIND_ROOT_NAME = "root";
}
