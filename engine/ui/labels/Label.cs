using System;
using System.Collections.Generic;

namespace Engine.UI;

/// <summary>Shows a text.</summary>
public partial class Label : MaskedGraphic, ILayoutElement
{
    /// <summary>The layout pass that has measured its width and will measure its height.</summary>
    int _pass;

    static Label() => GlyphAtlas.Emptied += static () =>
    {
        foreach (var label in SceneObject.FindAll<Label>()) label.MarkVertices();
    };

    [Message] public virtual string Text { get => SavedText; set => SavedText = value; }

    /// <summary>
    /// What templates set and copies keep. The setter of a derived class that converts its text is bypassed: it would run before the other
    /// members are set, and convert a copy's text twice.
    /// </summary>
    [Saved("text")]
    string SavedText
    {
        get;
        set
        {
            value ??= "";
            if (field == value) return;
            field = value;
            MarkVertices();
            MarkLayout();
        }
    } = "";

    /// <summary>Null means the default font.</summary>
    [Saved] public Font? Font { get; set => Change(ref field, value); }

    [Saved] public int FontSize { get; set => Change(ref field, value); } = DefaultFontSize;
    [Saved] public Style FontStyle { get; set => Change(ref field, value); }

    /// <summary>From line to line, in line heights.</summary>
    [Saved] public float LineSpacing { get; set => Change(ref field, value); } = 1;

    [Saved] public TextAnchor Alignment { get; set => Change(ref field, value); }

    /// <summary>Aligns by the glyphs' visible bounds, not by the font's metrics.</summary>
    [Saved] public bool AlignsGlyphs { get; set => Change(ref field, value); }

    [Saved] public HorizontalWrap Horizontal { get; set => Change(ref field, value); }
    [Saved] public VerticalWrap Vertical { get; set => Change(ref field, value); }

    /// <summary>Whether markup tags are interpreted; otherwise they are shown as text.</summary>
    [Saved, Message] public bool Markup { get; set => Change(ref field, value); } = true;

    /// <summary>Takes the largest size between the limits at which all of the text fits.</summary>
    [Saved, Message] public bool BestFit { get; set => Change(ref field, value); }

    [Saved] public int SmallestSize { get; set => Change(ref field, value); } = 10;
    [Saved] public int LargestSize { get; set => Change(ref field, value); } = 40;

    public override Texture? MainTexture => GlyphAtlas.Page(0);

    /// <summary>The width that shows each paragraph in one line.</summary>
    public virtual float PreferredWidth => LayoutGenerator.PreferredWidth(ShownText, SettingsFor(default)) / PixelsPerUnit;

    /// <summary>The height that shows all lines in the present width.</summary>
    public virtual float PreferredHeight =>
        LayoutGenerator.PreferredHeight(ShownText, SettingsFor(new(RectTransform.Rect.width, 0))) / PixelsPerUnit;

    /// <summary>What is measured and drawn. A derived class with its own tags returns the text in which they are replaced.</summary>
    protected virtual string ShownText => Text;

    /// <summary>Holds the layout of the text that is drawn.</summary>
    public TextGenerator Generator { get; } = new();

    /// <summary>A second generator for measuring, so that the drawn layout isn't disturbed.</summary>
    public TextGenerator LayoutGenerator => field ??= new();

    /// <summary>The canvas's scale factor; the generators work in pixels.</summary>
    public float PixelsPerUnit
    {
        get
        {
            var canvas = Canvas;
            return canvas ? canvas.ScaleFactor : 1;
        }
    }

    LayoutAnswer ILayoutElement.Width => new(-1, PreferredWidth, -1, 0);
    LayoutAnswer ILayoutElement.Height => new(-1, PreferredHeight, -1, 0);

    private protected override EngineObject? Asset => Font;

    internal override bool HasPages => true;
    internal override bool StandsOnPixels => true;

    void ILayoutElement.MeasureWidth() => _pass = LayoutRebuild.Pass;
    void ILayoutElement.MeasureHeight() { }

    /// <summary>The settings with which this label lays out text in a rectangle of that size.</summary>
    public TextSettings SettingsFor(Vector2 extents) => new()
    {
        Font = Font ? Font : Font.Default, FontSize = FontSize, Style = FontStyle, LineSpacing = LineSpacing, Color = Color,
        Alignment = Alignment, AlignsGlyphs = AlignsGlyphs, Horizontal = Horizontal, Vertical = Vertical, Markup = Markup,
        BestFit = BestFit, SmallestSize = SmallestSize, LargestSize = LargestSize,
        Extents = extents, Pivot = RectTransform.Pivot, Scale = PixelsPerUnit,
    };

    internal override Texture PageTexture(int page) => GlyphAtlas.Page(page);

    /// <summary>Lays the text out and adds a quad for each UTF-16 unit.</summary>
    protected override void FillMesh(MeshBuilder mesh)
    {
        var settings = SettingsFor(RectTransform.Rect.Size);
        Generator.Generate(ShownText, settings);
        var vertices = Generator.Vertices[..^4];
        var corners = mesh.AddQuads(vertices.Length / 4);
        for (var i = 0; i < corners.Length; i++) corners[i] = vertices[i] with { Position = vertices[i].Position / settings.Scale };
    }

    protected override void ResizedStep()
    {
        base.ResizedStep();
        if (Horizontal == HorizontalWrap.Wrap && !LayoutRebuild.IsGoingOn(_pass)) MarkLayout();
    }

    void Change<T>(ref T member, T value)
    {
        RequireAlive();
        if (EqualityComparer<T>.Default.Equals(member, value)) return;
        member = value;
        MarkVertices();
        MarkLayout();
    }
}
