/*
 * Times the sending and receiving of frames by one LuaThriftSession that is never connected, and
 * sets the long send beside the bare work on its bytes. The constructor takes a finished 40-byte
 * frame out of the sender's buffer, and ReceiveShort feeds it back in on each call. WorkOnBytes
 * deflates, checks and enciphers the same 400 bytes by hand. Logging is off from construction
 * until Dispose.
 */
using System;
using System.IO;
using System.IO.Compression;
using System.Linq;
using Engine;
using Veltra.Framework.Cipher;
using Veltra.Framework.Network.LuaThrift;

namespace Bench.net;

public sealed class FrameMeasures : IDisposable
{
    static readonly ZLibCompressionOptions s_deflating = new() { CompressionLevel = 8 };

    readonly LuaThriftSession _session;
    readonly RC4Cipher _cipher = new(new byte[32]);
    readonly MemoryStream _deflated = new();
    /// <summary>
    /// The long body holds squares over 50, cast to bytes: 8 gives 1, 100 gives 200, and 114 gives
    /// 259, which wraps to 3.
    /// </summary>
    readonly byte[] _short = new byte[40], _long = [.. Enumerable.Range(0, 400).Select(i => (byte)(i * i / 50))], _frame;

    public FrameMeasures()
    {
        Log.Enabled = false;
        _session = new();
        _session.LuaThriftSender.Send(1, 1, _short);
        // The range copies the array, so later sends can't change the frame. It is taken before
        // the user ID and the keys are set.
        _frame = _session.LuaThriftSender.GetInternalBuffer()[.._session.LuaThriftSender.GetBufferSliceCount()];
        _session.SetUserID("Ann");
        _session.GetSelfPubk();
        _session.SetOther_pub_k(5);
    }

    [Measure("a frame with 400 bytes sent", Peer = nameof(WorkOnBytes), Target = 1.3)]
    public void SendLong() => Send(_long);

    [Measure("a frame with 40 bytes sent", TargetBytes = 0)]
    public void SendShort() => Send(_short);

    // The body's array takes 64 bytes, the record 48.
    [Measure("a frame with 40 bytes received", TargetBytes = 112)]
    public void ReceiveShort()
    {
        _session.LuaThriftReceiver.ReceiveBytes(_frame, _frame.Length);
        _session.LuaThriftReceiver.Update();
    }

    /// <summary>Only what has to be done to the bytes of the long frame.</summary>
    public void WorkOnBytes()
    {
        // Keeps the capacity, so that the stream stops growing after the first calls.
        _deflated.SetLength(0);
        using (var deflater = new ZLibStream(_deflated, s_deflating, leaveOpen: true))
        {
            deflater.Write(_long);
            deflater.Flush();
        }
        // The length is final only here, since disposing of the deflater writes the last block and
        // the checksum of the zlib format.
        CRCUtils.calcCrc8(_deflated.GetBuffer(), 0, (int)_deflated.Length - 1);
        _cipher.Apply(_deflated.GetBuffer().AsSpan(0, (int)_deflated.Length));
    }

    public void Dispose() => Log.Enabled = true;

    void Send(byte[] body)
    {
        _session.LuaThriftSender.Send(1, 1, body);
        _session.LuaThriftSender.GetBufferSliceCount();
    }
}
