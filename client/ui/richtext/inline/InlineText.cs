using System.Collections.Generic;
using System.Text;
using Engine;
using Engine.UI;
using KZ;

namespace EmojiUI;

/// <summary>
/// A label that shows pictures of a <see cref="SpriteAsset"/> for tags such as <c>[0#smile]</c>. The nearest
/// <see cref="InlineManager"/> above draws them; a canvas without one gets it.
/// </summary>
public sealed class InlineText : Label
{
    [Lasting("a scratch buffer")]
    static readonly StringBuilder _textBuilder = new();

    readonly List<IFillData> _renderTagList = [];

    InlineManager? _InlineManager;

    /// <summary>The text that was parsed last, the settings for which room was made, and the result.</summary>
    string? _lasttext;
    TextSettings _lastSettings;
    string _outputText = "";

    public InlineManager? Manager
    {
        get
        {
            if (_InlineManager) return _InlineManager;
            var canvas = Canvas;
            if (!canvas) return null;
            var above = GetAbove<InlineManager>();
            return _InlineManager = above ? above : canvas.Object.Add<InlineManager>();
        }
    }

    /// <summary>The pictures of the text, in its order.</summary>
    internal List<IFillData> PopEmojiData => _renderTagList;

    protected override string ShownText
    {
        get
        {
            var manager = Manager;
            if (!manager || !manager.HasInit) return Text;
            var settings = SettingsFor(default) with { Color = default };
            if (_lasttext == Text && _lastSettings == settings) return _outputText;
            ClearFillData();
            _lasttext = Text;
            _lastSettings = settings;
            ParserTransmit.mIns.DoParse(this, _textBuilder, Text);
            _outputText = _textBuilder.ToString();
            _textBuilder.Clear();
            return _outputText;
        }
    }

    internal void AddFillData(IFillData data) => _renderTagList.Add(data);

    internal void RemoveFillData(IFillData data) => _renderTagList.Remove(data);

    internal void ClearFillData() => _renderTagList.Clear();

    protected override void CreateStep()
    {
        base.CreateStep();
        EmojiTools.AddEngineMemory(this);
    }

    protected override void DisableStep()
    {
        base.DisableStep();
        if (_InlineManager) _InlineManager.UnRegister(this);
    }

    protected override void DestroyStep()
    {
        ClearFillData();
        EmojiTools.RemoveEngineMemory(this);
    }

    /// <summary>Below another canvas it belongs to another manager.</summary>
    protected override void ParentChangedStep()
    {
        base.ParentChangedStep();
        if (_InlineManager) _InlineManager.UnRegister(this);
        _InlineManager = null;
        MarkVertices();
    }

    protected override void FillMesh(MeshBuilder mesh)
    {
        base.FillMesh(mesh);
        foreach (var data in _renderTagList)
        {
            PlacePicture(data);
            var last = data.GetPositionIdx();
            for (var i = last + 1 - data.GetFillCnt() * 4; i <= last && i < mesh.Count; i++) mesh[i] = mesh[i] with { UV = default };
        }
        if (!_InlineManager) return;
        if (_renderTagList.Count > 0) _InlineManager.Register(this);
        else _InlineManager.UnRegister(this);
    }

    /// <summary>In the middle of its placeholders. What doesn't lie in the label isn't drawn.</summary>
    void PlacePicture(IFillData data)
    {
        data.ignore = true;
        var end = (data.GetPositionIdx() + 1) / 4;
        if (this.BoxOf(end - data.GetFillCnt()) is not { } first || this.BoxOf(end - 1) is not { } last) return;
        data.Fill(new(first.x, first.YMax, 0), new(last.XMax, last.y, 0));
        var room = RectTransform.Rect;
        data.ignore = !(room.Contains(data.pos[1]) && room.Contains(data.pos[3]));
    }
}
