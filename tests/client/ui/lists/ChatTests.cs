using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.UI;
using GameUI;
using KZ;
using Xunit;

namespace Tests.client.ui.lists;

/// <summary>A cell that calls back when it is recycled.</summary>
public sealed class RestlessCell : UIBaseCell
{
    public static Action? Recycled;

    public override void OnRecycle() => Recycled?.Invoke();
}

/// <summary>
/// A chat in a view of 400 by 300. A row is 70 units higher than its text. Without a text it is half as high as with an empty one.
/// </summary>
public sealed class ChatTests : IClassFixture<FlowPackage>, IDisposable
{
    readonly TestGame _game;
    readonly ChatScrollView _chat;
    readonly float _line;

    public ChatTests(FlowPackage package)
    {
        _game = package.Start();
        var view = ScreenParts.Place<Image>(new SceneObject("canvas").Add<Canvas>(), "chat", 400, 300).Object.Add<ScrollView>();
        view.Object.SetActive(false);
        var content = ScreenParts.Place<RectTransform>(view, "content", 0, 0);
        content.AnchorMin = new(0, 1);
        content.AnchorMax = new(1, 1);
        content.Pivot = new(0.5f, 1);
        view.Content = content;
        view.Horizontal = false;
        _chat = view.Object.Add<ChatScrollView>();
        _chat.scrollView = view;
        _chat.cellPrefabPath = "Message.prefab";
        _chat.textForHeight = ScreenParts.Place<EmojiText.EmojiText>(view, "measure", 300, 30);
        _chat.textForHeight.Object.Add<ContentFitter>().Vertical = ContentFitter.Fit.Preferred;
        _chat.textForHeight.Object.Add<ContentImmediate>();
        view.Object.SetActive(true);
        _chat.Init();
        _chat.textForHeight.Text = "x";
        _line = _chat.textForHeight.PreferredHeight;
    }

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// A digit is a message with that many lines, and the chat keeps the last four. Expected are a "+" for each call that dropped old ones,
    /// and the messages that are left.
    /// </summary>
    [Theory]
    [InlineData("append:112", "", "112")]
    [InlineData("append:112 append:31", "+", "1231")]
    [InlineData("append:112 keep:31", "", "11231")]
    [InlineData("append:112 reset:31", "+", "31")]
    [InlineData("append:11 reset:321", "", "321")]
    [InlineData("append:11 reset:12321", "+", "2321")]
    [InlineData("append:123 first", "", "23")]
    [InlineData("append:123 first append:2", "", "232")]
    [InlineData("append:1 first", "", "1")]
    [InlineData("share:123 first", "", "23")]
    [InlineData("share:123 first shared", "", "23")]
    [InlineData("share:101", "", "101")]
    [InlineData("share:12 short", "", "10")]
    [InlineData("append:12 none", "", "")]
    public void Messages_keep_their_heights_and_only_the_newest_stay(string steps, string lost, string rows)
    {
        _chat.SetMaxCacheCount(4);
        var answers = "";
        List<object?> texts = [];
        foreach (var step in steps.Split(' '))
        {
            var words = step.Split(':');
            object?[] data = [.. words[^1].Cast<object>()];
            object?[] content = [.. words[^1].Select(TextOf)];
            switch (words[0])
            {
                case "append": answers += _chat.AppendData(data.ToList(), content.ToList(), isReset: false) ? "+" : ""; break;
                case "keep": answers += _chat.AppendData(data, content, false, false) ? "+" : ""; break;
                case "reset": answers += _chat.AppendData(data, content, true, true) ? "+" : ""; break;
                case "share": _chat.SetData([.. data], texts = [.. content]); break;
                case "first": _chat.RemoveTheFirstData(); break;
                case "shared": texts.RemoveAt(0); break;
                case "short": texts.RemoveAt(1); break;
                case "none": _chat.SetData(null, null); break;
            }
        }
        _chat.RefreshTable();
        Assert.Equal((lost, rows.Length), (answers, _chat.GetDataCount()));
        Assert.Equal(rows.Select(HeightOf), _chat.Heights);
        _game.Step(2);
        var cells = _chat.GetAllBelow<UIBaseCell>().Take(3);
        Assert.Equal(rows.Take(3), cells.Select(cell => steps.Contains("short") ? rows[cell.index] : (char)cell.data!));
        Assert.Empty(_game.Complaints);

        static object? TextOf(char lines) => lines == '0' ? null : string.Join('\n', Enumerable.Repeat("x", lines - '0'));
        float HeightOf(char lines) => lines == '0' ? (70 + EmptyHeight()) / 2 : 70 + (lines - '0') * _line;
    }

    [Fact]
    public void The_newest_message_is_seen_also_when_the_chat_was_hidden()
    {
        for (var i = 0; i < 3; i++)
        {
            Append(Enumerable.Range(i * 100, 100));
            _chat.Object.SetActive(i != 1);
            _chat.RefreshView(false);
            _chat.ScrollToBottom();
            _chat.Object.SetActive(true);
            _game.Step(2);
            Assert.Contains(i * 100 + 99, _chat.GetAllBelow<UIBaseCell>().Select(cell => (int)cell.data!));
            Assert.Equal(0, _chat.scrollView.VerticalNormalizedPosition, 0.001f);
        }
        _chat.ScrollToTop();
        _game.Step();
        Assert.Contains(100, _chat.GetAllBelow<UIBaseCell>().Select(cell => (int)cell.data!));
    }

    [Fact]
    public void The_newest_message_is_seen_also_when_the_first_layout_makes_the_chat_lower()
    {
        _chat.Transform.Parent!.Object.Add<ColumnLayout>();
        var size = _chat.Object.Add<LayoutElement>();
        (size.PreferredWidth, size.PreferredHeight) = (400, 150);
        Append(Enumerable.Range(0, 10));
        _chat.RefreshView(false);
        _chat.ScrollToBottom();
        _game.Step(2);
        Assert.Equal(0, _chat.scrollView.VerticalNormalizedPosition, 0.001f);
    }

    [Fact]
    public void A_cell_that_clears_and_refreshes_its_own_chat_does_no_harm()
    {
        _chat.cellPrefabPath = "Restless.prefab";
        Append([1, 2, 3]);
        _chat.RefreshTable();
        _game.Step();
        var calls = 0;
        RestlessCell.Recycled = () =>
        {
            calls++;
            _chat.SetData([], []);
            _chat.RefreshTable();
        };
        _chat.SetData([1], ["x"]);
        _chat.RefreshTable();
        _game.Step(5);
        RestlessCell.Recycled = null;
        Assert.Equal(3, calls);
        Assert.Empty(_chat.GetAllBelow<UIBaseCell>());
        Assert.Empty(_game.Complaints);
    }

    [Fact]
    public void Without_a_label_it_says_so_once_and_shows_nothing()
    {
        _chat.textForHeight = null!;
        _chat.Init();
        Append([1]);
        _chat.RefreshTable();
        _game.Step(3);
        Assert.Contains("canvas/chat: ChatScrollView needs its textForHeight", Assert.Single(_game.Complaints));
        Assert.Empty(_chat.Heights);
    }

    void Append(IEnumerable<int> messages) =>
        _chat.AppendData([.. messages.Cast<object?>()], messages.Select(object? (_) => "x").ToList(), false);

    float EmptyHeight()
    {
        _chat.textForHeight.Text = "";
        return _chat.textForHeight.PreferredHeight;
    }
}
