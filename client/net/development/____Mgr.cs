using System;
using System.Net.Sockets;
using System.Text;
using System.Threading;
using Engine;

namespace KZ;

/// <summary>
/// A test client on its own thread, in debug builds only: it connects to a server on this machine and answers all that it
/// receives with a greeting.
/// </summary>
public sealed class ____Mgr : SingletonPtr<____Mgr>
{
    const int UsualPort = 1988;

    /// <summary>The connected socket; 0 before.</summary>
    static volatile int s_nSid;

    readonly SocketLoop _loop = new();
    readonly Thread? _thread;

    public ____Mgr() : this(UsualPort)
    {
    }

    internal ____Mgr(int port)
    {
        if (!Application.IsDebugBuild) return;
        _thread = new(() => SubThread(port)) { IsBackground = true, Name = "test client" };
        _thread.Start();
    }

    /// <summary>Does nothing: getting the instance has started the client.</summary>
    public void InitSockets()
    {
    }

    protected override void OnDestroy()
    {
        _loop.Stop();
        _thread?.Join();
        s_nSid = 0;
    }

    void SubThread(int port)
    {
        try
        {
            _loop.Connect("127.0.0.1", port, OnLogicRead, OnLogicWrited, OnLogicStat);
            _loop.Run();
        }
        catch (Exception e)
        {
            Log.Exception(e, _thread!.Name);
        }
        Logger.LogErr("SubThread finished");
    }

    void OnLogicStat(SocketError errCode, int sId)
    {
        if (errCode == SocketError.Success) s_nSid = sId;
        else _loop.Stop();
    }

    void OnLogicRead(ReadOnlyMemory<byte> bytes, int sId) => TestSend(s_nSid);

    void OnLogicWrited(ReadOnlyMemory<byte> bytes, int sId)
    {
    }

    /// <summary>Greets once more. Meant for a timer, which the client doesn't have.</summary>
    internal void OnNetTick()
    {
        if (s_nSid >= 1) TestSend(s_nSid);
    }

    void TestSend(int sId) => _loop.Send(Encoding.UTF8.GetBytes("hello world"), sId);
}
