using Engine;

namespace KZ;

/// <summary>Marks a copy with the pool that made it.</summary>
public sealed class PooledObject : ScriptComponent
{
    public UISimpleObjectPool? pool;

    /// <summary>True while the copy is in the pool, unused.</summary>
    internal bool IsKept { get; set; }
}
