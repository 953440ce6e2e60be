using Veltra.Framework;

namespace Qvx;

public class Task<Key> : ITask<Key> where Key : notnull
{
    public Key? Tag { get; set; }

    public virtual bool IsDone { get; set; }

    public Request<Key>? Request { get; private set; }

    public void AttachRequest(Request<Key> request) => Request = request;
}
