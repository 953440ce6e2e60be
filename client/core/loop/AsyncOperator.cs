namespace Veltra.Framework;

/// <summary>An operation whose progress is set by the code that does the work.</summary>
public class AsyncOperator : IAsyncOperator
{
    public virtual bool IsDone { get; set; }

    public virtual float Progress { get; set; }
}
