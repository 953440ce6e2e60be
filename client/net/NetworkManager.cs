using System.Collections.Generic;
using Engine;

namespace Veltra.Framework.Network;

/// <summary>Updates all sessions once a frame.</summary>
public static class NetworkManager
{
    static readonly List<Session> _ListSession = [];

    static NetworkManager() => Game.Ended += static () =>
    {
        _OnApplicationQuit();
        _ListSession.Clear();
    };

    public static void RegisterSession(Session session)
    {
        if (!_ListSession.Contains(session)) _ListSession.Add(session);
    }

    public static void UnRegisterSession(Session session) => _ListSession.Remove(session);

    /// <summary>Closes all sessions and forgets them. Nobody hears of it, and nothing more is handed out.</summary>
    public static void CleanSessions()
    {
        while (_ListSession.Count > 0)
        {
            var session = _ListSession[0];
            _ListSession.RemoveAt(0);
            session.Drop();
        }
    }

    /// <summary>The error of a lost connection leaves from here; the sessions after it are updated in the next frame.</summary>
    public static void _Update()
    {
        for (int i = 0; i < _ListSession.Count; i++) _ListSession[i].Update();
    }

    public static void _OnApplicationQuit() => _ListSession.ForEach(static session => session.OnApplicationQuit());
}
