using Engine;

namespace Veltra.Framework;

/// <summary>Suspends the routine that yields it until a task is done.</summary>
public sealed class TaskAsync(Task? task) : CustomWait
{
    public Task? Task { get; set; } = task;

    public override bool KeepWaiting => Task is { IsDone: false };
}
