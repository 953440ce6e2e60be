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

    /// <summary>Drops the complete messages that have not been delivered yet.</summary>
    void DropMessages()
    {
    }
}
