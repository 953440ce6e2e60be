using System;
using System.Buffers.Binary;
using System.IO;
using System.IO.Compression;
using Engine;
using Veltra.Framework.Cipher;

namespace Veltra.Framework.Network;

/// <summary>Parses frames as their bytes arrive, however the stream is split.</summary>
public abstract class ProtocolReceiver<T> : Receiver<T>
{
    const int _CONST_BUFFER_SIZE = 65536, READ_CNT_PER = 1024, MSG_HEADER = 10, MSG_BODYLEN_TAG = 4;

    // The limits of a body: as transmitted, and after inflating.
    const int MaxBody = 16 << 20, MaxInflated = 64 << 20;

    // A server's frame with an empty body ends after the length field. Only the client's empty frames have a CRC byte.
    const bool EmptyBodyHasCrc = false;

    protected int _msgID, _msgBodyLen;
    protected byte _msgEnc, _msgCompress, _msgExt1, _msgExt2;
    protected short _msgHeadLen;
    protected byte[] _internalBuffer = [];

    readonly byte[] _header = new byte[MSG_HEADER];
    readonly MemoryStream _inflateRetStream = new();
    readonly byte[] _inflateTempBuf = new byte[1024];
    ReceiveReadState _ReceiveReadState;
    int _nReadStateCount;
    bool _limitReached, _limitLogged;

    public override bool LimitReached => _limitReached;

    public override int GetBufferSize() => _CONST_BUFFER_SIZE;

    public byte GetSerialID() => _msgExt2;

    public override void Init(Session session)
    {
        base.Init(session);
        _ReceiveReadState = ReceiveReadState.Receiver;
        _limitReached = false;
    }

    /// <summary>Makes a message of the finished frame and puts it into the queue.</summary>
    protected abstract void DecodeProtocol();

    protected override void Serialize() => throw new NotImplementedException();

    protected override void DeSerialize()
    {
        _nReadStateCount = 0;
        _limitReached = false;
        while (_ProcessReadState())
        {
        }
    }

    /// <summary>Advances the parser by one state; false when it needs more bytes.</summary>
    bool _ProcessReadState()
    {
        if (++_nReadStateCount > READ_CNT_PER) return StopAtLimit();
        switch (_ReceiveReadState)
        {
            case ReceiveReadState.Receiver:
                if (m_recvBuffer.Count < MSG_HEADER) return false;
                _ReceiveReadState = ReceiveReadState.Id;
                return true;
            case ReceiveReadState.Id:
                ReadHeader();
                _ReceiveReadState = ReceiveReadState.BodyLength;
                return true;
            case ReceiveReadState.BodyLength when _msgBodyLen < 0:
                if (m_recvBuffer.Count < MSG_BODYLEN_TAG) return false;
                ReadBodyLength();
                return true;
            case ReceiveReadState.BodyLength:
                _ReceiveReadState = _msgBodyLen > 0 || EmptyBodyHasCrc ? ReceiveReadState.Body : ReceiveReadState.Done;
                return true;
            case ReceiveReadState.Body:
                if (m_recvBuffer.Count < _msgBodyLen + 1) return false;
                ReadBody();
                _ReceiveReadState = ReceiveReadState.Done;
                return true;
            default:
                DecodeProtocol();
                _internalBuffer = [];
                _ReceiveReadState = ReceiveReadState.Receiver;
                return true;
        }
    }

    bool StopAtLimit()
    {
        if (!_limitLogged) Log.Error("------_ProcessReadState___ to many levels");
        _limitLogged = true;
        _limitReached = true;
        return false;
    }

    void ReadHeader()
    {
        m_recvBuffer.ReadBytes(_header, MSG_HEADER);
        _msgID = BinaryPrimitives.ReadInt32BigEndian(_header);
        _msgEnc = _header[4];
        _msgCompress = _header[5];
        _msgExt1 = _header[6];
        _msgExt2 = _header[7];
        _msgHeadLen = BinaryPrimitives.ReadInt16BigEndian(_header.AsSpan(8));
        _msgBodyLen = -1;
        _internalBuffer = [];
    }

    void ReadBodyLength()
    {
        int length = m_recvBuffer.ReadInt();
        if (length is < 0 or > MaxBody)
            throw new InvalidDataException($"Message {_msgID} claims a body of {length} bytes; 0 to {MaxBody} are taken");
        _msgBodyLen = length;
    }

    void ReadBody()
    {
        _internalBuffer = new byte[_msgBodyLen];
        m_recvBuffer.ReadBytes(_internalBuffer, _msgBodyLen);
        byte crc = m_recvBuffer.ReadByte();
        if (_msgEnc != CipherHolder.ENCRYPT_NONE_BODY) Decipher(crc);
        if (_msgCompress == 1 && _msgBodyLen > 0) Inflate();
    }

    void Decipher(byte received)
    {
        if (_Session?.GetCipherHolder() is not { } holder)
        {
            const string text = "ProtocolReceiver 需要对消息解密 但CipherHolder = null";
            Log.Error(text);
            throw new InvalidOperationException(text);
        }
        holder.Apply(_internalBuffer, _msgEnc, sendSide: false);
        byte calculated = CRCUtils.calcCrc8(_internalBuffer);
        if (calculated != received) Log.Error($"消息 {_msgID} CRC不一致，rvc : {received} ，calc : {calculated}");
    }

    void Inflate()
    {
        try
        {
            using var inflater = new ZLibStream(new MemoryStream(_internalBuffer), CompressionMode.Decompress);
            for (int count; (count = inflater.Read(_inflateTempBuf)) > 0;)
            {
                if (_inflateRetStream.Length + count > MaxInflated)
                    throw new InvalidDataException($"it inflates to more than {MaxInflated} bytes");
                _inflateRetStream.Write(_inflateTempBuf, 0, count);
            }
            _internalBuffer = _inflateRetStream.ToArray();
            _msgBodyLen = _internalBuffer.Length;
        }
        catch (InvalidDataException e)
        {
            throw new InvalidDataException($"Message {_msgID} with a deflated body of {_msgBodyLen} bytes: {e.Message}", e);
        }
        finally
        {
            // A closed session stays in memory until the scripts' collector runs, which doesn't know how large it is.
            _inflateRetStream.SetLength(0);
            if (_inflateRetStream.Capacity > _CONST_BUFFER_SIZE) _inflateRetStream.Capacity = 0;
        }
    }
}
