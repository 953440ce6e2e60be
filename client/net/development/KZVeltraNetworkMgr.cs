using System;
using Engine;
using Message;
using Veltra.Framework.Network;
using Veltra.Framework.Network.Thrift;

namespace KZ;

/// <summary>
/// Connects the development login screen to the server in <see cref="Deployment.DevelopmentServer"/>. Only the connection works:
/// nothing is sent, and a <see cref="ThriftSession"/> can't receive.
/// </summary>
public sealed class KZVeltraNetworkMgr : SingletonPtr<KZVeltraNetworkMgr>
{
    const int UsualPort = 8889;

    ThriftSession? _pVeltraSession;
    bool _bIsConnected;

    public bool IsConnected => _bIsConnected;

    public bool IsLogined { get; private set; }

    /// <summary>Starts a new connection. Does nothing in release builds or without a server in the settings.</summary>
    public void StartNetwork()
    {
        string server = Deployment.Current.DevelopmentServer;
        if (!Application.IsDebugBuild || server == "") return;
        DropSession();
        var address = new Uri("tcp://" + server);
        _pVeltraSession = new();
        _pVeltraSession.OnDisconnected += OnDisconnected;
        _pVeltraSession.Connect(address.DnsSafeHost, address.Port < 0 ? UsualPort : address.Port, OnConnected);
    }

    public void Send(Record record)
    {
    }

    public void OnRecv(Record record)
    {
        switch (ThriftMapping.GetMsgID(record))
        {
            case ClientMessageIdConstants.SC_LOGIN:
                OnLoginResult((SCLoginMsg)record);
                break;
            case ClientMessageIdConstants.SC_GETPROPERTIES:
                OnGetPorpsResult((SCGetPropertiesMsg)record);
                break;
            case ClientMessageIdConstants.SC_SETPROPERTIES:
                OnSetPropsResult((SCSetPropertiesMsg)record);
                break;
        }
    }

    public void OnLoginResult(SCLoginMsg reply)
    {
        IsLogined = true;
        KZMsgFunc.SendGetAllProperties();
        Logger.LogLine("OnLoginResult");
    }

    public void OnGetPorpsResult(SCGetPropertiesMsg reply)
    {
        KZVeltraSharedData.getInstance.netProps = reply.Props;
        Logger.LogLine($"OnGetPorpsResult{(reply.Props == null ? "" : reply.Props.Props?.Count ?? 0)}");
        KZSysEventMgr.PushEvent(KZSysEventType.USER_INFO_FETECHED);
    }

    public void OnSetPropsResult(SCSetPropertiesMsg reply) => Logger.LogLine("OnSetPropsResult");

    /// <summary>Ends the last session silently, so that its end isn't taken for that of the next one.</summary>
    void DropSession()
    {
        if (_pVeltraSession == null) return;
        _pVeltraSession.OnDisconnected -= OnDisconnected;
        _pVeltraSession.Disconnect();
        NetworkManager.UnRegisterSession(_pVeltraSession);
        _pVeltraSession = null;
        _bIsConnected = false;
    }

    void OnConnected()
    {
        _bIsConnected = true;
        Logger.LogLine("Connected to server");
    }

    void OnDisconnected()
    {
        _bIsConnected = false;
        Logger.LogLine("disconnected to server");
    }
}
