using Veltra.Framework;

namespace Qvx;

/// <summary>A request whose tags may be of any type.</summary>
public abstract class Request<Key> : TaskList<Key, Task<Key>> where Key : notnull
{
    /// <summary>From 0 to 1; 1 without tasks.</summary>
    public float Progress => TaskCount == 0 ? 1 : (float)ExcutedCount / TaskCount;

    protected override void Attach(Task<Key> task) => task.AttachRequest(this);
}
