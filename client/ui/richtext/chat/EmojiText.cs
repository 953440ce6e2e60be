using System;
using System.Collections.Generic;
using System.Text;
using Engine;
using Engine.UI;
using KZ;
using Scripting;
using Veltra.Framework;

namespace EmojiText;

/// <summary>
/// The label of chat messages. It shows <c>&lt;t=1,lantern&gt;</c> as an icon and <c>&lt;t=4,Shop=shop_page&gt;</c> as the link "Shop".
/// Icons and what belongs to links lie over the text as separate objects, one frame after it.
/// </summary>
public sealed partial class EmojiText : Label
{
    const string Opening = "<t=";

    [Lasting("a scratch buffer")]
    static readonly StringBuilder s_builder = new();

    /// <summary>Whether icons are shown.</summary>
    public bool showImg = true;

    public Color _underlineColor = Color.Red;
    public float _underlineHeight = 1;
    public float _underlineOffsetY = -2;
    public Color _hyperlinkColor = Color.Red;

    readonly List<TagData> _tags = [];

    LuaFunction? _hyperlinkCallBackFunc;
    LuaTable? _hyperlinkCallBackLuaTable;

    /// <summary>True when the text was laid out after the icons and links were placed.</summary>
    bool _dirty;

    /// <summary>The text before its conversion, and the font size for which it was converted.</summary>
    [Saved("lastText")] string _lastText = "";
    int _lastSize = -1;

    /// <summary>Free for scripts, which keep the message here. The label doesn't use it.</summary>
    [Saved] public string OriginString { get; set; } = "";

    /// <summary>Takes a message with tags and returns the converted text.</summary>
    [Message]
    public override string Text
    {
        get => base.Text;
        set
        {
            if (_lastText != value) SwitchItemsOff();
            Convert(value ?? "");
        }
    }

    /// <summary>The text before its conversion. Until the label is created, that is the text of its template.</summary>
    internal string Source => _lastText.Length > 0 ? _lastText : Text;

    /// <summary>
    /// Shows a text of which more and more is typed. Icons and links stay while the text before them does, or they would blink with each
    /// letter.
    /// </summary>
    internal void ShowTyped(string text)
    {
        // When there is a new letter in each frame, the label's own step may never get to do this.
        if (_dirty) PlaceItems();
        var old = Text;
        var end = _tags.Count > 0 ? _tags[^1].StartIndex + _tags[^1].Length : 0;
        Convert(text);
        if (Text.AsSpan().CommonPrefixLength(old) < end) SwitchItemsOff();
    }

    /// <summary>
    /// Takes the converted text with other characters in some places. The setter would convert it again and find no icons and links.
    /// </summary>
    internal void ReplaceConverted(string text)
    {
        // The text of a template isn't converted yet.
        if (_lastSize >= 0) base.Text = text;
    }

    void Convert(string source)
    {
        _lastText = source;
        _lastSize = FontSize;
        _dirty = false;
        var converted = Parse(source);
        // Other icons and links can have the same converted text.
        if (converted == base.Text) MarkVertices();
        else base.Text = converted;
    }

    /// <summary>Replaces the tags by what a plain label understands, and takes over their icons and links.</summary>
    public string Parse(string source)
    {
        _tags.Clear();
        var text = s_builder.Clear();
        var lastEnd = 0;
        for (var next = FindTag(source, 0); next is var (first, comma, end); next = FindTag(source, end))
        {
            var type = source.AsSpan((first + Opening.Length)..comma);
            var parameter = source.AsSpan((comma + 1)..(end - 1));
            if (type is not ("1" or "4") || parameter.Contains(',')) continue;
            text.Append(source, lastEnd, first - lastEnd);
            lastEnd = end;
            var tag = new TagData((TagType)(type[0] - '0'), parameter, FontSize, _hyperlinkColor, text);
            if (tag.Length > 0) _tags.Add(tag);
        }
        return lastEnd == 0 ? source : text.Append(source, lastEnd, source.Length - lastEnd).ToString();
    }

    /// <summary>
    /// Finds the next "&lt;t=", number, comma and parameter up to a "&gt;". A regular expression takes several times as long, and a chat
    /// measures all of its messages for each new one.
    /// </summary>
    static (int First, int Comma, int End)? FindTag(string source, int from)
    {
        while ((from = source.IndexOf(Opening, from, StringComparison.Ordinal)) >= 0)
        {
            var comma = from + Opening.Length;
            while (comma < source.Length && char.IsAsciiDigit(source[comma])) comma++;
            if (comma > from + Opening.Length && comma + 2 < source.Length && source[comma] == ',')
            {
                var close = source.IndexOf('>', comma + 2);
                return close < 0 ? null : (from, comma, close + 1);
            }
            from = comma;
        }
        return null;
    }

    /// <summary>
    /// Has clicked links handed to a function, behind the table if there is one. Without a function they are opened as web addresses.
    /// </summary>
    public void AddHyperlinkListener(LuaFunction function, LuaTable? table = null)
    {
        _hyperlinkCallBackFunc = function;
        _hyperlinkCallBackLuaTable = table;
    }

    public void RemoveHyperlinkListener()
    {
        _hyperlinkCallBackFunc = null;
        _hyperlinkCallBackLuaTable = null;
    }

    protected override void CreateStep()
    {
        base.CreateStep();
        DestroyCopiedItems();
        // Templates and copies pass the setter by.
        Text = Source;
    }

    protected override void FrameStep()
    {
        if (_lastSize != FontSize) Text = _lastText;
        else if (_dirty) PlaceItems();
    }

    protected override void DestroyStep()
    {
        DestroyItems();
        RemoveHyperlinkListener();
    }

    protected override void FillMesh(MeshBuilder mesh)
    {
        base.FillMesh(mesh);
        foreach (var tag in _tags) tag.Measure(this);
        _dirty = true;
    }

    void Click(string link)
    {
        if (link.Length == 0) return;
        // A function whose script state has ended equals null, but still keeps the link from being opened.
        if (ReferenceEquals(_hyperlinkCallBackFunc, null)) OpenAddress(link);
        else if (_hyperlinkCallBackLuaTable != null) _hyperlinkCallBackFunc.SafeCall(_hyperlinkCallBackLuaTable, link);
        else _hyperlinkCallBackFunc.SafeCall(link);
    }

    /// <summary>Other players write links, so only web pages are opened, not the app links that the game itself may open.</summary>
    void OpenAddress(string link)
    {
        var isWebPage = Uri.TryCreate(link, UriKind.Absolute, out var address)
            && (address.Scheme == Uri.UriSchemeHttp || address.Scheme == Uri.UriSchemeHttps);
        if (isWebPage) Application.OpenAddress(link);
        else Log.Warning($"{GOUtil.GetAllPath(Object)}: the link '{link}' isn't opened, because it is no web address");
    }
}
