namespace Veltra.Framework.Network;

/// <summary>The sending or the receiving half of a session's codec.</summary>
public interface IOInterface
{
    int GetBufferSize();

    void Update();

    bool ReceiveBytes(byte[] bytes, int count);

    /// <summary>
    /// True when it has stopped with received bytes left. The next <see cref="ReceiveBytes"/> goes on, even with a count of 0.
    /// </summary>
    bool LimitReached => false;

    /// <summary>True when the next <see cref="Update"/> has a message to deliver.</summary>
    bool HasMessages => false;

    /// <summary>True while so many bytes wait for their delivery that the connection should receive no more.</summary>
    bool IsFull => false;

    /// <summary>Drops the complete messages that have not been delivered yet.</summary>
    void DropMessages()
    {
    }
}
