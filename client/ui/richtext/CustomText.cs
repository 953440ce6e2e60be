using System;
using System.Collections.Generic;
using System.Text;
using System.Text.RegularExpressions;
using Engine;
using Engine.Pointers;
using Engine.Rendering;
using Engine.UI;
using KZ;

namespace Veltra.Framework;

/// <summary>
/// A label with pictures and links: <c>&lt;quad name=lantern size=30 anim=1/&gt;</c> leaves room for a picture and shows it there, and
/// <c>&lt;a msg=shop color=#ffcc00&gt;Shop&lt;/a&gt;</c> is a text that can be clicked. The clicks go to the
/// <see cref="IHyperLinkClickHandler"/>s on the same object.
/// </summary>
public sealed class CustomText : Label, IPointerClick
{
    /// <summary>Returns the sprite of a name in a quad tag, or null.</summary>
    public delegate Sprite? SpriteLoader(string name);

    readonly record struct ImageInfo(int Index, string? Name, int AnimID);

    readonly record struct HyperLinkInfo(string? Msg, int StartIndex, int Length);

    /// <summary>The name of the pictures' objects, by which a copy of the label finds those that were copied along.</summary>
    const string SubSpriteName = "__sp";

    const string DefaultHyperLinkColor = "#00ff00ff";

    // Players write markup too, and a backtracking search takes seconds for hostile ones.
    const RegexOptions Linear = RegexOptions.Singleline | RegexOptions.NonBacktracking;

    static readonly Regex ImageRegex = new("<quad (.+?)/>", Linear);
    static readonly Regex HyperLinkRegex = new("<a(.*?)>(.*?)</a>", Linear);
    static readonly Regex PairRegex = new(@"(\w+)\s*=\s*(\S+)", Linear);

    readonly List<Image> _imagePool = [];
    readonly List<ImageInfo> _imageInfos = [];
    readonly List<HyperLinkInfo> _hyperLinkInfos = [];

    /// <summary>The boxes of all links in the order of the text, each with the number of its link.</summary>
    readonly List<(Rect Box, int Link)> _areas = [];

    /// <summary>The text with its links written as colours, and the text from which it was made.</summary>
    string _customText = "", _source = "";

    /// <summary>The text for which the pictures were chosen.</summary>
    string? _imagesOf;

    bool _change;

    /// <summary>Unless another one is set, it takes the built-in sprites below "icons".</summary>
    public SpriteLoader LoadSprite
    {
        get => field ??= static name => Resources.Load<Sprite>("icons/" + name);
        set
        {
            field = value;
            _imagesOf = null;
            _change = true;
        }
    }

    protected override string ShownText
    {
        get
        {
            if (_source != Text) Convert(Text);
            return _customText;
        }
    }

    public override void MarkVertices()
    {
        base.MarkVertices();
        _change = true;
    }

    void IPointerClick.OnPointerClick(PointerData data)
    {
        if (!RectTools.ToLocalPoint(RectTransform, data.Position, data.PressCamera, out var point)) return;
        foreach (var (box, link) in _areas)
        {
            if (!box.Contains(point)) continue;
            var msg = _hyperLinkInfos[link].Msg;
            EventSystem.Send<IHyperLinkClickHandler>(Object, handler => handler.OnHyperLinkClick(data, msg));
            return;
        }
    }

    protected override void CreateStep()
    {
        base.CreateStep();
        for (var i = 0; i < Transform.ChildCount; i++)
        {
            var child = Transform.GetChild(i);
            var image = child.Name == SubSpriteName ? child.Get<Image>() : null;
            if (image) _imagePool.Add(image);
        }
    }

    protected override void EnableStep()
    {
        AlignsGlyphs = true;
        base.EnableStep();
    }

    protected override void FrameStep()
    {
        if (!_change) return;
        _change = false;
        if (_imagesOf != Text) ChooseImages();
        if (_imageInfos.Count == 0) return;
        // Places them before the canvas is drawn, so that no picture is seen in its old size. The mesh then finds the text laid out.
        Generator.Generate(ShownText, SettingsFor(RectTransform.Rect.Size));
        PlaceImages();
    }

    protected override void FillMesh(MeshBuilder mesh)
    {
        base.FillMesh(mesh);
        // A text that was set after this frame's step gets its pictures in the next one.
        if (_imagesOf == Text) PlaceImages();
        PlaceLinks();
    }

    void Convert(string source)
    {
        _source = source;
        _hyperLinkInfos.Clear();
        _imageInfos.Clear();
        _customText = source.Contains("</a>") ? ConvertLinks(source) : source;
        if (!_customText.Contains("<quad ")) return;
        foreach (Match match in ImageRegex.Matches(_customText))
        {
            var pairs = ReadPairs(match.Groups[1].Value);
            var animID = int.TryParse(pairs.GetValueOrDefault("anim"), out var id) ? id : -1;
            _imageInfos.Add(new(match.Index, pairs.GetValueOrDefault("name"), animID));
        }
    }

    string ConvertLinks(string source)
    {
        var text = new StringBuilder();
        var start = 0;
        foreach (Match match in HyperLinkRegex.Matches(source))
        {
            var pairs = ReadPairs(match.Groups[1].Value);
            text.Append(source, start, match.Index - start);
            text.Append($"<color={pairs.GetValueOrDefault("color", DefaultHyperLinkColor)}>");
            var first = text.Length;
            text.Append(pairs.GetValueOrDefault("lb")).Append(match.Groups[2].ValueSpan).Append(pairs.GetValueOrDefault("rb"));
            _hyperLinkInfos.Add(new(pairs.GetValueOrDefault("msg"), first, text.Length - first));
            text.Append("</color>");
            start = match.Index + match.Length;
        }
        return text.Append(source, start, source.Length - start).ToString();
    }

    static Dictionary<string, string> ReadPairs(string attributes)
    {
        var pairs = new Dictionary<string, string>();
        foreach (Match match in PairRegex.Matches(attributes)) pairs[match.Groups[1].Value] = match.Groups[2].Value;
        return pairs;
    }

    /// <summary>Gives each quad tag a picture, and switches off those that are left over.</summary>
    void ChooseImages()
    {
        if (_source != Text) Convert(Text);
        _imagesOf = Text;
        _imagePool.RemoveAll(image => !image);
        while (_imagePool.Count < _imageInfos.Count) _imagePool.Add(NewImage());
        for (var i = 0; i < _imagePool.Count; i++)
        {
            _imagePool[i].Object.SetActive(i < _imageInfos.Count);
            if (i < _imageInfos.Count) Show(_imageInfos[i], _imagePool[i]);
        }
    }

    Image NewImage()
    {
        var image = new SceneObject(SubSpriteName) { Layer = Object.Layer }.Add<Image>();
        image.Transform.SetParent(Transform, false);
        image.CatchesPointer = false;
        return image;
    }

    void Show(in ImageInfo info, Image image)
    {
        var animation = image.Get<ConfigSpriteAnim>();
        if (info.AnimID >= 0)
        {
            if (!animation) animation = image.Object.Add<ConfigSpriteAnim>();
            image.Color = Color.White;
            animation.PlayByCfg(info.AnimID);
            return;
        }
        if (animation) animation.ShowStill();
        image.Sprite = info.Name is null ? null : LoadSprite(info.Name);
        image.Color = image.Sprite ? Color.White : Color.Clear;
    }

    void PlaceImages()
    {
        for (var i = 0; i < _imageInfos.Count; i++)
        {
            if (!_imagePool[i]) continue;
            // Without a box the tag was cut off. A square picture is placed at the left of a wider one.
            var box = this.BoxOf(_imageInfos[i].Index) ?? default;
            var rect = _imagePool[i].RectTransform;
            rect.AnchorMin = rect.AnchorMax = RectTransform.Pivot;
            rect.SizeDelta = new(box.height, box.height);
            rect.AnchoredPosition = box.Position + rect.SizeDelta / 2;
        }
    }

    void PlaceLinks()
    {
        _areas.Clear();
        if (_hyperLinkInfos.Count == 0) return;
        var boxes = EmojiUI.ListPool<Rect>.Get();
        for (var i = 0; i < _hyperLinkInfos.Count; i++)
        {
            boxes.Clear();
            this.AddLineBoxes(_hyperLinkInfos[i].StartIndex, _hyperLinkInfos[i].Length, boxes);
            foreach (var box in boxes) _areas.Add((box, i));
        }
        EmojiUI.ListPool<Rect>.Release(boxes);
    }
}
