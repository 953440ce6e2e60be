/*
 * Appends bytes and numbers to a buffer, for an IByteBufferReader to take out in the same order.
 */
namespace Veltra.Framework.Buffer;

public interface IByteBufferWriter : IBufferSeeker
{
    void WriteShort(short value);

    void WriteInt(int value);

    void WriteBytes(byte[] source, int count);

    void WriteBytes(byte[] source, int sourceIndex, int count);

    void WriteByte(byte value);

    /// <summary>
    /// Counts bytes as written without copying any in.
    /// </summary>
    void SeekWrite(int count);
}
