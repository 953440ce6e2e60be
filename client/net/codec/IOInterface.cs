namespace Veltra.Framework.Network;

/// <summary>The half of a session's codec that sends or the one that receives.</summary>
public interface IOInterface
{
    int GetBufferSize();

    void Update();

    bool ReceiveBytes(byte[] bytes, int count);

    /// <summary>Whether it stopped before all was used that had come. It goes on when it is given more, even if that is nothing.</summary>
    bool LimitReached => false;

    /// <summary>Forgets the finished messages that nobody has heard of yet.</summary>
    void DropMessages()
    {
    }
}
