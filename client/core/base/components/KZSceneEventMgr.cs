using System.Collections.Generic;

namespace KZ;

/// <summary>Notifies the agents of the loaded scenes of an event, in the order in which they were created.</summary>
public sealed class KZSceneEventMgr : SingletonPtr<KZSceneEventMgr>
{
    readonly List<KZSceneEventAgent> _lAgents = [];

    public void RegAgent(KZSceneEventAgent evtAgent) => _lAgents.Add(evtAgent);

    public void UnRegAgent(KZSceneEventAgent evtAgent) => _lAgents.Remove(evtAgent);

    public void SendSceneEvent(KZSceneEventType evt)
    {
        // An agent may create and destroy others.
        foreach (var agent in _lAgents.ToArray())
            if (agent && agent.evtType == evt) agent.Do();
    }
}
