/*
 * Times the layout of a text of 100 characters, once by the generator alone and once through a
 * label on a canvas. Skia's measuring of the same strings is the peer of the generator. The
 * methods share _count, which swaps the two texts from call to call, so a call never gets the
 * string of the call before it.
 */
using Engine;
using Engine.Rendering;
using Engine.UI;
using SkiaSharp;

namespace Bench.engine.text;

/// <summary>A label of 100 characters whose letters are known, set again each time.</summary>
public sealed class TextMeasures : MeasuredGame
{
    /// <summary>
    /// The second text has the words of the first in another order, so letters and length are equal
    /// while the strings differ.
    /// </summary>
    static readonly string[] s_texts =
    [
        "The lanterns are lit one by one. Whoever walks along the quay tonight and looks up will see 99 boats",
        "The boats are lit one by one. Whoever looks up tonight and walks along the quay will see 99 lanterns",
    ];

    readonly SKFont _font;
    readonly TextGenerator _generator = new();
    readonly TextSettings _settings = new() { FontSize = 20, Extents = new(400, 200) };
    readonly Label _label;
    int _count;

    public TextMeasures() : base(font: true)
    {
        // The typeface size equals FontSize in _settings, so both sides work at 20.
        _font = new(Font.Default.Typeface, 20);
        _label = new SceneObject().Add<Label>();
        _label.Transform.SetParent(new SceneObject().Add<Canvas>().Transform, false);
        _label.RectTransform.SizeDelta = _settings.Extents;
    }

    [Measure("100 characters set in three lines", Peer = nameof(Measure), Target = 1, TargetBytes = 0)]
    public void Generate() => _generator.Generate(s_texts[_count++ % 2], _settings);

    [Measure("100 new characters in a label, up to the list to be drawn", TargetBytes = 0)]
    public void Change()
    {
        _label.Text = s_texts[_count++ % 2];
        CanvasDrawings.Update();
    }

    public void Measure() => _font.MeasureText(s_texts[_count++ % 2]);
}
