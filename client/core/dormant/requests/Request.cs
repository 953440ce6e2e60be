using System;

namespace Veltra.Framework;

/// <summary>A request of the framework. It is handed to a queue, whose owner does the tasks.</summary>
public class Request : TaskList<string, Task>
{
    /// <summary>Called by the request's runner when all is done.</summary>
    public Action<Request>? onAllExcuted { get; set; }

    public virtual void CallAllExcuted() => onAllExcuted?.Invoke(this);

    /// <summary>Removes the tasks.</summary>
    public virtual void Clear() => RemoveAll();

    protected override void Attach(Task task) => task.Request = this;
}
