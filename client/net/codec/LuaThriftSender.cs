using System;
using System.Buffers.Binary;
using System.IO.Compression;
using Veltra.Framework.Cipher;
using Veltra.Framework.Network.Thrift;

namespace Veltra.Framework.Network.LuaThrift;

/// <summary>Sends bodies that the scripts have encoded: deflated when they are long, enciphered once there is a key.</summary>
public unsafe class LuaThriftSender : ThriftSender
{
    public const int CONST_MIN_TO_COMPRESS = 64;
    public static readonly byte DEFAULT_ENCRYPT = CipherHolder.ENCRYPT_RC4_BODY;

    static readonly ZLibCompressionOptions s_deflating = new() { CompressionLevel = 8 };

    int _BodyLength;
    byte* _BodySource;

    public static string strJoin(byte[] bytes) => string.Join(",", bytes);

    /// <param name="sid">The serial id; its low 8 bits are sent.</param>
    public void Send(int msgID, int sid, ReadOnlySpan<byte> body)
    {
        fixed (byte* source = body) Send(msgID, sid, body.Length, source);
    }

    public void Send(int msgID, int sid, int bodyLength, byte* bodySource)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(bodyLength);
        if (bodyLength > 0) ArgumentNullException.ThrowIfNull(bodySource);
        _msgID = msgID;
        _msgExt2 = (byte)sid;
        _BodyLength = bodyLength;
        _BodySource = bodySource;
        MarkCompressed(bodyLength > CONST_MIN_TO_COMPRESS);
        _msgEnc = _Session.isEncryptEnable() ? DEFAULT_ENCRYPT : CipherHolder.ENCRYPT_NONE_BODY;
        Serialize();
        _Session.BootSend();
    }

    protected override void OnSerializeBody()
    {
        _frame.Write([0, 0, 0, 0]); // the length, once it is known
        int start = (int)_frame.Length;
        var source = new ReadOnlySpan<byte>(_BodySource, _BodyLength);
        if (_msgCompress == 1) Deflate(source);
        else _frame.Write(source);

        byte[] frame = _frame.GetBuffer();
        int length = (int)_frame.Length - start;
        BinaryPrimitives.WriteInt32BigEndian(frame.AsSpan(start - 4), length);
        byte crc = 0;
        if (_msgEnc != CipherHolder.ENCRYPT_NONE_BODY)
        {
            crc = CRCUtils.calcCrc8(frame, start, length - 1);
            _Session.GetCipherHolder(true)!.Apply(frame.AsSpan(start, length), _msgEnc, sendSide: true);
        }
        _frame.WriteByte(crc);
    }

    void Deflate(ReadOnlySpan<byte> source)
    {
        using var deflater = new ZLibStream(_frame, s_deflating, leaveOpen: true);
        deflater.Write(source);
        deflater.Flush();
    }
}
