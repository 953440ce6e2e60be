namespace Veltra.Framework.Cipher;

/// <summary>The public and the private value of one side of a key agreement.</summary>
public sealed class DH_KEY(long pub_k, long pri_k)
{
    public long Pub_k { get; } = pub_k;

    public long Pri_k { get; } = pri_k;
}
