using System.Collections.Generic;

namespace KZ;

/// <summary>The tips of one character, which are shown one after the other.</summary>
public sealed class KZPlayerBattleTips
{
    /// <summary>The waiting tips, sorted by priority. Those with the same priority stay in the order in which they were added.</summary>
    readonly List<KZBattleTipNode> _lTipNodes = [];

    KZBattleTipNode? _pCurTipNode;

    public int PlayerInstID { get; set; }

    /// <summary>The waiting tips and the one that is playing.</summary>
    public int PendingCount => _lTipNodes.Count + (_pCurTipNode is null ? 0 : 1);

    public void AddNewNode(KZBattleTipNode node)
    {
        node.InitNode();
        int place = _lTipNodes.FindLastIndex(other => KZGameBattleHelper.CompareBattleTip(other, node) <= 0) + 1;
        _lTipNodes.Insert(place, node);
    }

    /// <summary>Call it once a frame. True while a tip is playing.</summary>
    public bool PlayNode()
    {
        _pCurTipNode ??= TakeNext();
        if (_pCurTipNode is null) return false;
        _pCurTipNode.PlayEffectNode();
        if (_pCurTipNode.IsExpired) _pCurTipNode = null;
        return true;
    }

    /// <summary>Removes a waiting tip.</summary>
    public void RemoveNode(int tipId) => _lTipNodes.RemoveAll(node => node.TipSharedHintInstID == tipId);

    public void ClearNodes()
    {
        _pCurTipNode = null;
        _lTipNodes.Clear();
    }

    KZBattleTipNode? TakeNext()
    {
        for (int i = 0; i < _lTipNodes.Count; i++)
        {
            var node = _lTipNodes[i];
            if (KZBattleStatus.isSkilling && node.TipType != KZBattleTipNode.DuringSkill) continue;
            _lTipNodes.RemoveAt(i);
            return node;
        }
        return null;
    }
}
