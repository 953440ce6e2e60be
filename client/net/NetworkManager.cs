using System.Collections.Generic;
using Engine;

namespace Veltra.Framework.Network;

/// <summary>Updates all sessions once a frame and closes them when the game quits, through <see cref="VeltraCore"/>.</summary>
public static class NetworkManager
{
    static readonly List<Session> _ListSession = [];

    static VeltraCore? s_host;

    static NetworkManager()
    {
        VeltraCore.Made += static host =>
        {
            if (_ListSession.Count > 0) Join(host);
        };
        // Also for sessions that had no host when the game quit.
        Game.Ended += static () =>
        {
            _OnApplicationQuit();
            _ListSession.Clear();
            s_host = null;
        };
    }

    public static void RegisterSession(Session session)
    {
        if (!_ListSession.Contains(session)) _ListSession.Add(session);
        if (Game.Running && !Application.HasQuit) Join(VeltraCore.Instance);
    }

    public static void UnRegisterSession(Session session) => _ListSession.Remove(session);

    /// <summary>Closes and unregisters all sessions. No listener is called, and queued messages are dropped.</summary>
    public static void CleanSessions()
    {
        while (_ListSession.Count > 0)
        {
            var session = _ListSession[0];
            _ListSession.RemoveAt(0);
            session.Drop();
        }
    }

    /// <summary>Throws the error of a lost connection; the sessions after that one are then updated in the next frame.</summary>
    internal static void _Update()
    {
        for (int i = 0; i < _ListSession.Count; i++) _ListSession[i].Update();
        // Otherwise the list would keep every session of a run alive. Connect registers them again.
        _ListSession.RemoveAll(static session => session.IsOver);
    }

    static void _OnApplicationQuit() => _ListSession.ForEach(static session => session.OnApplicationQuit());

    static void Join(VeltraCore host)
    {
        if (s_host == host) return;
        s_host = host;
        host.RegisterUpdate(_Update);
        host.RegisterOnApplicationQuit(_OnApplicationQuit);
    }
}
