using System.Collections;

namespace Veltra.Framework;

/// <summary>Does one request a frame, with all its tasks.</summary>
public sealed class ExcutingQueue<R, T> : AbsExcutingQueue<R, T> where R : Request where T : Task
{
    public override IEnumerator Excute()
    {
        while (TakeNext() is { } request)
        {
            foreach (var task in request) ExcuteTask((T)task);
            OnRequestExcuted(request);
            yield return null;
        }
    }
}
