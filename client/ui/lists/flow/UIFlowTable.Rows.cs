using System;
using System.Collections.Generic;
using Engine;

namespace GameUI;

public partial class UIFlowTable
{
    /// <summary>A row is treated as seen once this share of its height is in view.</summary>
    const float SeenShare = 0.2f;

    readonly List<float> mHeights = [];

    /// <summary>Where each row starts.</summary>
    readonly List<float> mOffsets = [];

    /// <summary>The rows in view, without <see cref="mRangeEnd"/> itself.</summary>
    int mRangeStart, mRangeEnd;

    /// <summary>Whether the table was last scrolled towards its start. Rows are then laid out from the last to the first.</summary>
    bool mReusedRevert;

    public List<float> Heights => mHeights;

    /// <summary>Whether the last row has come into view, or is about to by a fifth of its height.</summary>
    public bool IsLastCellCanSee() => mHeights.Count > 0 && HasView && ScrollOffset > SeenFrom(mHeights.Count - 1);

    /// <summary>The last row that has come into view, by the same measure.</summary>
    protected int GetCurrentFirstRow()
    {
        if (mHeights.Count == 0 || !HasView) return 0;
        var offset = ScrollOffset;
        // No row that starts before the view's end is beyond it, so the search begins there.
        var row = IndexOf(offset + mPanelSize);
        while (row < mHeights.Count && offset >= SeenFrom(row)) row++;
        return Math.Max(row - 1, 0);
    }

    protected virtual void RefreshRowHeights()
    {
        if (!EngineObject.Exists(DataSource)) return;
        mHeights.Clear();
        mOffsets.Clear();
        mHeightSum = 0;
        var count = DataSource.RowNumber(this);
        for (var row = 0; row < count; row++)
        {
            var height = DataSource.HeightForRow(this, row);
            mOffsets.Add(mHeightSum);
            mHeights.Add(height);
            mHeightSum += height;
        }
    }

    /// <summary>The scroll offset from which on a row is treated as seen.</summary>
    float SeenFrom(int row) => mOffsets[row] - mPanelSize - SeenShare * mHeights[row];

    float GetCellOffset(int row) => isTopAnchor ? mOffsets[row] : mOffsets[row] + mHeights[row] * 0.5f;

    void UpdateVisibleRange(float start, float end)
    {
        var first = Math.Max(IndexOf(start) - 1, 0);
        mReusedRevert = first < mRangeStart;
        mRangeStart = first;
        mRangeEnd = IndexOf(end);
    }

    /// <summary>The row that starts at this offset, or else the first one behind it.</summary>
    int IndexOf(float offset)
    {
        var index = mOffsets.BinarySearch(offset);
        return index >= 0 ? index : ~index;
    }
}
