using System.Collections;

namespace Veltra.Framework;

/// <summary>Starts all tasks of a request at once and waits until the request is done or cancelled.</summary>
public sealed class AsyncExcutingQueue<R, T> : AbsExcutingQueue<R, T> where R : Request where T : Task
{
    public override IEnumerator Excute() => ExcuteTogether(ExcuteTaskAsync, OnRequestExcuted);
}
