using System.Collections;

namespace Veltra.Framework;

/// <summary>What a queue needs to know of a request: its tasks, and whether it is over.</summary>
public interface IRequest : IEnumerable
{
    bool IsDone { get; }
    bool IsCancel { get; }
}
