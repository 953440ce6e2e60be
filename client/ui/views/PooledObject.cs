using Engine;

namespace KZ;

/// <summary>Marks a copy with the pool that made it.</summary>
public sealed class PooledObject : ScriptComponent
{
    public UISimpleObjectPool? pool;

    /// <summary>It lies in the pool and nobody uses it.</summary>
    internal bool IsKept { get; set; }
}
