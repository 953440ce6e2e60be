namespace Veltra.Framework.Buffer;

public interface IBufferSeeker
{
    /// <summary>The bytes waiting to be read.</summary>
    int Count { get; }

    int Capacity { get; }

    void Reset();
}
