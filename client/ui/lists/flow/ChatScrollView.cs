using System;
using System.Collections.Generic;
using Engine;
using KZ;

namespace GameUI;

/// <summary>
/// The messages of a chat, as a table that is its own data source. For each message it has an item for the cell and a text, which is
/// measured on a hidden label to find the row's height.
/// </summary>
public sealed class ChatScrollView : UIFlowTable, IUIFlowTableDataSource, IUIFlowTableDelegate
{
    /// <summary>Hidden, and as wide as the text of a message in its cell.</summary>
    public EmojiText.EmojiText textForHeight = null!;

    /// <summary>The row that <see cref="ToBottom"/> shows.</summary>
    public int floatToRow = 1;

    /// <summary>What a cell needs besides its text.</summary>
    public float chatCellSizeOffset = 70;

    public string cellPrefabPath = "BundleResources/UI/Prefabs/Chat/Cell/UIChatCellNew";

    List<object?>? mData = [], mContentList = [];
    int cacheSizeOfLocalMsg = 200;

    /// <summary>How many items were removed from the front whose texts are still there.</summary>
    int _removed;

    /// <summary>Has to be called before the first refresh.</summary>
    public void Init()
    {
        this.HasPart(textForHeight);
        DataSource = this;
        Delegate = this;
    }

    /// <summary>Sets how many messages are kept when others are appended.</summary>
    public void SetMaxCacheCount(int num) => cacheSizeOfLocalMsg = num;

    public int GetDataCount() => mData?.Count ?? 0;

    /// <summary>Uses the given lists themselves, not copies.</summary>
    public void SetData(List<object?>? chatMsgList, List<object?>? contentList)
    {
        mData = chatMsgList;
        mContentList = contentList;
        _removed = 0;
    }

    /// <summary>
    /// Appends messages. The table shows them after a refresh. Returns true when messages were lost from the front, or the list became
    /// shorter.
    /// </summary>
    /// <param name="data">The items for the cells.</param>
    /// <param name="contentList">A text for each item.</param>
    /// <param name="isReset">Whether the old messages are removed.</param>
    /// <param name="isRemove">Whether only the newest messages are kept.</param>
    public bool AppendData(object?[]? data, object?[]? contentList, bool isReset, bool isRemove)
    {
        data ??= [];
        mData ??= [];
        mContentList ??= [];
        var removed = isReset && data.Length < mData.Count;
        if (isReset)
        {
            mData.Clear();
            mContentList.Clear();
        }
        mData.AddRange(data);
        mContentList.AddRange(contentList ?? []);
        if (!isRemove) return removed;
        // Both have to be trimmed, whatever the first returns.
        return removed | Trim(mData) | Trim(mContentList);
    }

    public bool AppendData(List<object?>? data, List<object?>? contentList, bool isReset, bool isRemove) =>
        AppendData(data?.ToArray(), contentList?.ToArray(), isReset, isRemove);

    public bool AppendData(List<object?>? data, List<object?>? contentList, bool isReset) =>
        AppendData(data, contentList, isReset, isRemove: true);

    /// <summary>Removes the oldest message, unless it is the only one.</summary>
    public void RemoveTheFirstData()
    {
        if (mData is not { Count: > 1 }) return;
        mData.RemoveAt(0);
        _removed++;
    }

    /// <param name="reset">Whether to scroll to the top.</param>
    public void RefreshView(bool reset) => Refresh(reset, showAnimation: false);

    public void RefreshTable() => Refresh(resetPosition: true, showAnimation: false);
    public void RefreshValidateScroll() => ValidateScroll();

    public void ScrollToTop() => FloatRow(0, 1);
    public void ScrollToBottom() => FloatRow(GetDataCount() - 1, 1);
    public void ToBottom() => FloatRow(floatToRow, 1);

    string IUIFlowTableDataSource.CellAssetIDForRow(UIFlowTable table, int row) => cellPrefabPath;

    int IUIFlowTableDataSource.RowNumber(UIFlowTable table) => textForHeight ? GetDataCount() : 0;

    float IUIFlowTableDataSource.HeightForRow(UIFlowTable table, int row)
    {
        if (mContentList is null) return 0;
        textForHeight.Text = (row < mContentList.Count ? mContentList[row] as string : null) ?? "";
        var immediate = textForHeight.Get<ContentImmediate>();
        var height = immediate ? immediate.GetPreferredHeight() : 0;
        if (height == 0) height = textForHeight.PreferredHeight;
        height += chatCellSizeOffset;
        return textForHeight.Text == "" ? height / 2 : height;
    }

    void IUIFlowTableDataSource.ConfigureCellForRow(UIFlowTable table, UIFlowCell cell, int row)
    {
        if (cell is ChatMsgCell message && row < Heights.Count) message.ConfigureCell(Heights[row]);
        var view = cell.Get<UIBaseCell>();
        if (!view) return;
        if (row < GetDataCount()) view.Give(mData![row], row);
        else view.TakeBack();
    }

    void IUIFlowTableDelegate.DidSelectRow(UIFlowTable table, int row, Vector3 worldPos) =>
        Log.Line($"UIFlowTable did select {row}");

    protected override void RefreshRowHeights()
    {
        DropRemovedTexts();
        base.RefreshRowHeights();
    }

    /// <summary>The caller may share the list of texts and have removed them already, so it is only cut to the length of the items.</summary>
    void DropRemovedTexts()
    {
        var surplus = Math.Min(_removed, (mContentList?.Count ?? 0) - GetDataCount());
        if (surplus > 0) mContentList!.RemoveRange(0, surplus);
        _removed = 0;
    }

    bool Trim(List<object?> list)
    {
        var surplus = list.Count - cacheSizeOfLocalMsg;
        if (surplus <= 0) return false;
        list.RemoveRange(0, surplus);
        return true;
    }
}
