using Engine;

namespace KZ;

/// <summary>
/// Marks a stand slot, or the root of the arena, in the battle's template. The template is loaded and destroyed as a whole: when one
/// marker is destroyed, the battle forgets them all.
/// </summary>
public sealed class KZLevelBattleAgent : ScriptComponent
{
    /// <summary>The slot on its side, from 0 at the front to 3.</summary>
    public int Position;

    /// <summary>The left side is the player's.</summary>
    public bool IsLeft;

    public bool IsRoot;

    /// <summary>Added to every position that the marker is set to.</summary>
    public Vector3 offset;

    /// <summary>True once the marker has registered.</summary>
    [NotSaved] public bool isMarked;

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
