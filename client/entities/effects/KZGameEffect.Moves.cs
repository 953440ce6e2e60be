using System.Collections.Generic;
using Engine;

namespace KZ;

public abstract partial class KZGameEffect
{
    /// <summary>The moves still to run; the first one is active.</summary>
    protected readonly List<KZGameEffectMove> m_lMoveAttrList = [];

    public bool IsHasMoveAttrs => m_lMoveAttrList.Count > 0;

    public int GetMoveAttrListCnt() => m_lMoveAttrList.Count;

    /// <summary>Appends the chain of moves that starts at that id. It ends at the first id without a row.</summary>
    /// <param name="t">What is moved; null for the effect's own object.</param>
    public void AddMoveAttr(string moveId, Transform? t)
    {
        var visited = new HashSet<string>();
        while (SDEffectMove.GetElement(moveId) is { } row)
        {
            if (!visited.Add(moveId))
            {
                Logger.LogErr($"{Title}: the chain of {nameof(SDEffectMove)} leads back to {moveId}");
                return;
            }
            if (!SDHelper.GetSDIsZeroString(row.ID))
            {
                var move = new KZGameEffectMove();
                move.InitMoveData(this, t ? t : Transform, row.ID);
                m_lMoveAttrList.Add(move);
            }
            moveId = row.NextMoveID;
        }
    }

    /// <summary>Steps the active move. A move spends its first tick starting.</summary>
    public void TickMoveAttr(float dt)
    {
        if (!IsHasMoveAttrs) return;
        var move = m_lMoveAttrList[0];
        if (move.IsStartedMove) move.TickMove(dt);
        else move.StartMove();
        if (move.IsMoveDone()) m_lMoveAttrList.RemoveAt(0);
    }

    /// <summary>Appends the chains that a cell <c>MoveAttrs</c> lists.</summary>
    protected void AddMoveAttrs(string moveAttrs, Transform? moved)
    {
        foreach (var moveId in ConvertHelper.AToStrArray(moveAttrs))
            if (!SDHelper.GetSDIsZeroString(moveId)) AddMoveAttr(moveId, moved);
    }
}
