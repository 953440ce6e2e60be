/*
 * Takes bytes and numbers from the front of a buffer, each read consuming what it returns.
 */
namespace Veltra.Framework.Buffer;

public interface IByteBufferReader : IBufferSeeker
{
    void ReadBytes(byte[] destination, int byteCount);

    void ReadBytes(byte[] destination, int destinationIndex, int byteCount);

    int ReadInt();

    short ReadShort();

    byte ReadByte();

    /// <summary>
    /// Skips bytes without copying them out.
    /// </summary>
    void SeekRead(int count);
}
