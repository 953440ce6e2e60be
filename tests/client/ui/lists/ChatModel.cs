using System;
using System.Linq;
using Engine;
using Engine.UI;
using GameUI;

namespace Tests.client.ui.lists;

/// <summary>A chat whose messages have one to three lines.</summary>
sealed class ChatModel : ListModel
{
    const int MostMessages = 30;

    readonly ChatScrollView _chat;
    readonly float _lineHeight;

    public ChatModel(TestGame game, Random random, int count) : base(game, random)
    {
        var view = LongList.NewView();
        var scroll = view.Object.Add<ScrollView>();
        var content = LongList.Below<RectTransform>(view, "Rows", default);
        content.AnchorMin = new(0, 1);
        content.AnchorMax = new(1, 1);
        content.Pivot = new(0.5f, 1);
        scroll.Content = content;
        scroll.Horizontal = false;
        scroll.ScrollSensitivity = 40;
        if (Happens(3)) scroll.Movement = ScrollView.MovementType.Clamped;
        _chat = view.Object.Add<ChatScrollView>();
        _chat.scrollView = scroll;
        _chat.cellPrefabPath = "Message.prefab";
        _chat.ScrollBar = LongList.Below<ScrollBar>(view, "Bar", new(20, 300));
        _chat.ScrollBar.Runs = ScrollBar.Direction.TopToBottom;
        _chat.textForHeight = LongList.Below<EmojiText.EmojiText>(view, "Measure", new(300, 30));
        _chat.textForHeight.Object.SetActive(false);
        _chat.textForHeight.Text = "x";
        _lineHeight = _chat.textForHeight.PreferredHeight;
        view.Object.SetActive(!Happens(4));
        _chat.SetMaxCacheCount(MostMessages);
        _chat.Init();
        Add(count, replaces: false);
        Begin($"{scroll.Movement} chat");
    }

    protected override RectTransform View => _chat.scrollView.RectTransform;
    protected override RectTransform Content => _chat.scrollView.Content!;
    protected override bool Upright => true;

    /// <summary>Rows keep their cells for a while when they leave the view.</summary>
    protected override int MostCells => MostMessages + 10;

    protected override ScriptComponent[] Components => [_chat, _chat.scrollView];
    protected override Action[] Moves => [Append, Append, Replace, Remove, ToEnd, ToEnd, ToStart, ToRow, Fling];
    protected override Action[] Changes => [];

    protected override Rect PlaceOf(int item)
    {
        var height = HeightOf(Items[item]);
        return new(0, -Items.Take(item).Sum(HeightOf) - height, View.Rect.width, height);
    }

    static int LinesOf(object? item) => (int)item! % 3 + 1;

    float HeightOf(object? item) => 70 + LinesOf(item) * _lineHeight;

    void Append()
    {
        var count = Random.Next(1, 20);
        Note($"append {count}");
        Add(count, replaces: false);
    }

    void Replace()
    {
        var count = Happens(2) ? Random.Next(5) : Items.Count;
        Note($"replace by {count}");
        Add(count, replaces: true);
    }

    void Add(int count, bool replaces)
    {
        var more = New(count);
        if (replaces) Items.Clear();
        Items.AddRange(more);
        Items.RemoveRange(0, Math.Max(Items.Count - MostMessages, 0));
        object?[] texts = [.. more.Select(item => string.Join('\n', Enumerable.Repeat("x", LinesOf(item))))];
        _chat.AppendData(more, texts, replaces, isRemove: true);
        _chat.RefreshView(reset: Happens(3));
    }

    void Remove()
    {
        if (Items.Count < 2) return;
        Note("remove the first");
        Items.RemoveAt(0);
        _chat.RemoveTheFirstData();
        _chat.RefreshView(reset: false);
    }

    void ToEnd()
    {
        Note("go to the end");
        _chat.ScrollToBottom();
        if (Items.Count > 0) Target = Items.Count - 1;
    }

    void ToStart()
    {
        Note("go to the start");
        _chat.ScrollToTop();
        if (Items.Count > 0) Target = 0;
    }

    void ToRow()
    {
        if (Items.Count == 0) return;
        var row = Random.Next(Items.Count);
        Note($"go to {row}");
        _chat.FloatRow(row, 1);
        Target = row;
    }

    void Fling()
    {
        var speed = Random.Next(-9000, 9000);
        Note($"fling with {speed}");
        _chat.scrollView.Velocity = new(0, speed);
    }
}
