using System.Collections.Generic;

namespace KZ;

/// <summary>Lists the markers of the battle's template in the order in which they registered.</summary>
public sealed class KZLevelBattleAgentMgr : SingletonPtr<KZLevelBattleAgentMgr>
{
    readonly List<KZLevelBattleAgent> _lAgents = [];

    public void Reg(KZLevelBattleAgent agent) => _lAgents.Add(agent);

    public void Clear() => _lAgents.Clear();
}
