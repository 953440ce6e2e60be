using System.Collections.Generic;
using Engine;

namespace GameUI;

public partial class UIFlowTable
{
    /// <summary>The cells of each template, also in the order in which the templates were first used.</summary>
    readonly Dictionary<string, UIFlowRollList> mRollPool = [];
    readonly List<UIFlowRollList> mRolls = [];

    /// <summary>True during a layout pass, in which the hooks of cells may call back into the table.</summary>
    bool _isLayingOut;

    /// <summary>Takes a cell for a row, or creates one. Returns true when it already shows that row.</summary>
    public bool ReusedNext(int row, string assetID, out UIFlowCell? cell)
    {
        var reused = CellList(assetID).Next(row, out var container);
        if (!container.Cell)
        {
            container.Cell = CreateCell(assetID);
            reused = false;
        }
        cell = container.Cell;
        return reused;
    }

    /// <summary>Lays out the rows in view.</summary>
    /// <param name="remain">While scrolling: cells that already show their row stay as they are.</param>
    protected virtual void WrapContent(bool remain)
    {
        if (!HasView || _isLayingOut) return;
        _isLayingOut = true;
        try
        {
            var offset = ScrollOffset;
            _laidOut = (offset, mPanelSize);
            UpdateVisibleRange(offset, offset + mPanelSize);
            foreach (var roll in mRolls) roll.Start(mReusedRevert);
            var forceNew = !remain || mFirstTime;
            if (mReusedRevert)
                for (var row = mRangeEnd - 1; row >= mRangeStart; row--) WrapCell(row, forceNew);
            else
                for (var row = mRangeStart; row < mRangeEnd; row++) WrapCell(row, forceNew);
            foreach (var roll in mRolls) roll.End(!remain, mRangeStart, mRangeEnd);
            UpdateScrollBar(offset);
        }
        finally { _isLayingOut = false; }
    }

    protected virtual void OnWrapCell(UIFlowCell? cell, int row)
    {
        if (!cell || !EngineObject.Exists(DataSource)) return;
        DataSource.ConfigureCellForRow(this, cell, row);
        cell.Index = row;
    }

    void WrapCell(int row, bool forceNew)
    {
        if (!EngineObject.Exists(DataSource)) return;
        if (ReusedNext(row, DataSource.CellAssetIDForRow(this, row), out var cell) && !forceNew) return;
        OnWrapCell(cell, row);
        if (!cell) return;
        var offset = GetCellOffset(row);
        cell.Get<RectTransform>()!.AnchoredPosition = mHorizontal ? new(offset, 0) : new(0, -offset);
    }

    UIFlowRollList CellList(string assetID)
    {
        if (mRollPool.TryGetValue(assetID, out var roll)) return roll;
        roll = mRollPool[assetID] = new();
        roll.Start(mReusedRevert);
        mRolls.Add(roll);
        return roll;
    }

    UIFlowCell? CreateCell(string assetID)
    {
        var cell = UIControlUtils.Create<UIFlowCell>(assetID, mContent);
        if (!cell)
        {
            Log.Error("Instantiate UIFlowCell Failed.");
            return null;
        }
        cell.Object.SetActive(true);
        cell.onSelectCell = row =>
        {
            if (EngineObject.Exists(Delegate)) Delegate.DidSelectRow(this, row, cell.Transform.Position);
        };
        return cell;
    }
}
