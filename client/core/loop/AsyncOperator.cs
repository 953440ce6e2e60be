namespace Veltra.Framework;

/// <summary>An operation whose progress is set by the one who does the work.</summary>
public class AsyncOperator : IAsyncOperator
{
    public virtual bool IsDone { get; set; }

    public virtual float Progress { get; set; }
}
