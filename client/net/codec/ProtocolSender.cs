using System;
using System.Buffers.Binary;
using System.IO;

namespace Veltra.Framework.Network;

/// <summary>Sends frames: a header of ten bytes, then the body.</summary>
public class ProtocolSender : Sender
{
    const int _CONST_BUFFER_SIZE = 65536;

    protected int _msgID;
    protected byte _msgEnc, _msgCompress, _msgExt1, _msgExt2;
    protected short _msgHeadLen;
    protected byte[] _bytes = [];

    /// <summary>The frame being built. It is copied to the send buffer only when complete, so a failure leaves no partial frame.</summary>
    protected readonly MemoryStream _frame = new();

    public override int GetBufferSize() => _CONST_BUFFER_SIZE;

    public void SetSerialID(byte id) => _msgExt2 = id;

    public void MarkCompressed(bool compressed) => _msgCompress = (byte)(compressed ? 1 : 0);

    protected override void Serialize()
    {
        _frame.SetLength(0);
        OnSerializeHeader();
        OnSerializeBody();
        m_sendBuffer.WriteBytes(_frame.GetBuffer(), (int)_frame.Length);
    }

    protected virtual void OnSerializeHeader()
    {
        Span<byte> header = stackalloc byte[10];
        BinaryPrimitives.WriteInt32BigEndian(header, _msgID);
        header[4] = _msgEnc;
        header[5] = _msgCompress;
        header[6] = _msgExt1;
        header[7] = _msgExt2;
        BinaryPrimitives.WriteInt16BigEndian(header[8..], _msgHeadLen);
        _frame.Write(header);
    }

    protected virtual void OnSerializeBody()
    {
        Span<byte> length = stackalloc byte[4];
        BinaryPrimitives.WriteInt32BigEndian(length, _bytes.Length);
        _frame.Write(length);
        _frame.Write(_bytes);
    }
}
