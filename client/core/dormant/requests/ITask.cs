namespace Veltra.Framework;

public interface ITask<TTag>
{
    TTag? Tag { get; }
    bool IsDone { get; }
}
