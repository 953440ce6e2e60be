using System.Collections;

namespace Veltra.Framework;

/// <summary>Does the tasks of a request one after another. A cancelled request ends after the task that is running.</summary>
public sealed class AsyncExcutingQueueSeq<R, T> : AbsExcutingQueue<R, T> where R : Request where T : Task
{
    public override IEnumerator Excute()
    {
        while (TakeNext() is { } request)
        {
            foreach (var task in request)
            {
                ExcuteTaskAsync((T)task);
                while (!task.IsDone) yield return null;
                if (request.IsCancel) break;
            }
            OnRequestExcuted(request);
        }
    }
}
