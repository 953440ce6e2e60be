using System.Collections.Generic;

namespace KZ;

public sealed class KZLevelBattleAgentMgr : SingletonPtr<KZLevelBattleAgentMgr>
{
    readonly List<KZLevelBattleAgent> _lAgents = [];

    public void Reg(KZLevelBattleAgent agent) => _lAgents.Add(agent);

    public void Clear() => _lAgents.Clear();
}
