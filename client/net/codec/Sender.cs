using System;
using Assets.Veltra.Framework.Network;
using Veltra.Framework.Buffer;

namespace Veltra.Framework.Network;

/// <summary>Keeps what is to be sent until the session's socket takes it.</summary>
public abstract class Sender : IOInterface, IStateful
{
    const int _INTERNAL_BUFF_SIZE = 65536;

    protected LoopByteBuffer m_sendBuffer = null!;
    protected Session _Session = null!;
    byte[] _internalBuffer = [];

    public bool IsEmpty => m_sendBuffer.Count == 0;

    protected abstract void Serialize();

    public abstract int GetBufferSize();

    public virtual void Init(Session session)
    {
        _Session = session;
        m_sendBuffer = new(GetBufferSize());
        // A new array, because a socket that is being closed may still be reading the old one.
        _internalBuffer = new byte[_INTERNAL_BUFF_SIZE];
    }

    /// <summary>Moves up to 65,536 waiting bytes into the internal buffer and returns how many.</summary>
    public int GetBufferSliceCount()
    {
        int count = Math.Min(m_sendBuffer.Count, _internalBuffer.Length);
        m_sendBuffer.ReadBytes(_internalBuffer, count);
        return count;
    }

    public byte[] GetInternalBuffer() => _internalBuffer;

    public virtual void Update() => throw new NotImplementedException();

    public virtual bool ReceiveBytes(byte[] bytes, int count) => throw new NotImplementedException();
}
