using Engine;

namespace KZ;

/// <summary>Marks a stand slot, or the root, of a battle's arena.</summary>
public sealed class KZLevelBattleAgent : ScriptComponent
{
    /// <summary>0 to 3, from the front.</summary>
    public int Position;

    public bool IsLeft;

    /// <summary>Marks the arena's root and no slot.</summary>
    public bool IsRoot;

    /// <summary>True once the battle manager knows the marker.</summary>
    public bool isMarked;

    /// <summary>Added to where <see cref="SetAgentPos"/> puts the object.</summary>
    public Vector3 offset;

    public void SetAgentPos(Vector3 position) => Transform.Position = position + offset;

    protected override void CreateStep()
    {
        KZGameBattleMgr.getInstance.AddBattlePosition(this);
        KZLevelBattleAgentMgr.getInstance.Reg(this);
        isMarked = true;
    }

    protected override void DestroyStep()
    {
        KZGameBattleMgr.getInstance.ClearBattlePositionAgents();
        KZLevelBattleAgentMgr.getInstance.Clear();
    }
}
