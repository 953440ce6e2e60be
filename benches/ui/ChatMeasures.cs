/*
 * Appends one message to a chat filled with 200, beside measuring the heights of those 200 texts
 * alone. WriteCell, handed to the base class, supplies the prefab of the cell. The constructor
 * then sets the prefab's path and the label for measuring before it calls Init and appends the
 * texts.
 */
using System.Linq;
using Engine;
using Engine.UI;
using GameUI;

namespace Bench.ui;

/// <summary>A chat that is full and gets one more message, whose rows are all measured again.</summary>
public sealed class ChatMeasures : MeasuredClient
{
    readonly ChatScrollView _chat;

    /// <summary>One to five sentences; one text in four has an icon.</summary>
    readonly string[] _texts = [.. Enumerable.Range(0, 200).Select(i =>
        string.Concat(Enumerable.Repeat($"The lanterns of night {i} drift ashore. ", i % 5 + 1)) + (i % 4 == 0 ? "<t=1,lantern>" : ""))];

    int _next;
    float _sum;

    public ChatMeasures() : base(WriteCell)
    {
        _chat = ScrollParts.Table<ChatScrollView>(out _);
        _chat.cellPrefabPath = "Message.prefab";
        // The chat's textForHeight is this same label. Its 300 is also the width that MeasureTexts
        // asks for, so the two must change together.
        var label = _chat.textForHeight = ScrollParts.Below(_chat.Transform, 300, 30).Object.Add<EmojiText.EmojiText>();
        label.Object.Add<ContentFitter>().Vertical = ContentFitter.Fit.Preferred;
        label.Object.Add<ContentImmediate>();
        _chat.Init();
        _chat.AppendData(_texts, _texts, true, true);
        _chat.RefreshView(true);
        Game.Step(1f / 60);
    }

    [Measure("widgets: one more chat message at 200, against the heights of the same texts", Peer = nameof(MeasureTexts), Target = 4)]
    public void Append()
    {
        // Moves on before it reads: the first run takes index 1, and index 199 is followed by 0.
        // Neighbouring texts differ in their number of sentences, so the runs differ in length
        // too.
        object[] text = [_texts[_next = (_next + 1) % _texts.Length]];
        _chat.AppendData(text, text, false, true);
        _chat.RefreshView(false);
    }

    public void MeasureTexts()
    {
        var settings = _chat.textForHeight.SettingsFor(new(300, 0));
        foreach (var text in _texts) _sum += _chat.textForHeight.LayoutGenerator.PreferredHeight(text, settings);
    }

    static string WriteCell(string source)
    {
        // Message.prefab must keep the name that the constructor gives to cellPrefabPath.
        WholeFile.Write(source + "/templates/bundle.txt", "ui");
        WholeFile.Write(source + "/templates/Message.prefab", """
            <Object><RectTransform anchorMin="0,1" anchorMax="1,1"/><Image/><UIBaseCell/><ChatMsgCell/></Object>
            """);
        return source;
    }
}
