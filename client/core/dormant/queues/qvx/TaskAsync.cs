using Engine;

namespace Qvx;

/// <summary>Suspends the routine that yields it until a task is done.</summary>
public sealed class TaskAsync<Key>(Task<Key>? task) : CustomWait where Key : notnull
{
    public Task<Key>? Task { get; set; } = task;

    public override bool KeepWaiting => Task is { IsDone: false };
}
