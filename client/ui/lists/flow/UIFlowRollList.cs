using System;

namespace GameUI;

/// <summary>
/// The cells of one template, in a ring that grows. The containers of the rows in view are a window of the ring, in row order.
/// Scrolling moves the window, so a row that stays in view keeps its cell.
/// </summary>
sealed class UIFlowRollList
{
    UIFlowCellContainer[] mQueue = [];

    /// <summary>The first slot of the window, and the one behind its last. The ring is never full.</summary>
    int mHead, mTail;

    /// <summary>Whether the current layout pass has taken a container yet, and whether it goes from the last row to the first.</summary>
    bool mStarted, mRevert;

    int mCapacity => mQueue.Length;

    public void Start(bool revert)
    {
        mStarted = false;
        mRevert = revert;
    }

    /// <summary>Takes the container for the next row of the pass. Returns true when it already shows that row.</summary>
    public bool Next(int row, out UIFlowCellContainer container)
    {
        var known = mStarted ? Extend(row) : Restart(row);
        container = mQueue[mRevert ? mHead : RollLast(mTail)].Activate(row);
        return known;
    }

    /// <summary>
    /// Hides containers outside the window: all of them when <paramref name="culling"/>, else only those that show a row in view a second
    /// time. The others are out of sight, and are ready when their row comes back.
    /// </summary>
    /// <param name="start">The first row in view.</param>
    /// <param name="end">The row behind the last one in view.</param>
    public void End(bool culling, int start, int end)
    {
        if (!mStarted)
        {
            if (!culling) return;
            mHead = mTail = 0;
        }
        var outside = mCapacity - (mTail - mHead + mCapacity) % Math.Max(mCapacity, 1);
        for (var i = 0; i < outside; i++)
        {
            var container = mQueue[(mTail + i) % mCapacity];
            if (container.Row >= 0 && (culling || container.Row >= start && container.Row < end)) container.DeActivate();
        }
    }

    /// <summary>Looks for the first row of a pass in the old window. Without it, the new window begins where the old one ended.</summary>
    bool Restart(int row)
    {
        mStarted = true;
        if (mCapacity == 0) EnsureCapacity();
        while (mHead != mTail)
        {
            var slot = mRevert ? RollLast(mTail) : mHead;
            if (mQueue[slot].Row == row)
            {
                mHead = slot;
                mTail = RollNext(slot);
                return true;
            }
            if (mRevert) mTail = slot;
            else mHead = RollNext(slot);
        }
        mTail = RollNext(mHead);
        return false;
    }

    bool Extend(int row)
    {
        if (mRevert) mHead = RollLast(mHead);
        else mTail = RollNext(mTail);
        if (mHead == mTail) EnsureCapacity();
        return mQueue[mRevert ? mHead : RollLast(mTail)].Row == row;
    }

    void EnsureCapacity()
    {
        var grown = new UIFlowCellContainer[Math.Max(2 * mCapacity, 2)];
        for (var i = 0; i < grown.Length; i++) grown[i] = i < mCapacity ? mQueue[(mHead + i) % mCapacity] : new();
        mHead = 0;
        mTail = mCapacity;
        mQueue = grown;
    }

    int RollNext(int index) => (index + 1) % mCapacity;
    int RollLast(int index) => (index + mCapacity - 1) % mCapacity;
}
