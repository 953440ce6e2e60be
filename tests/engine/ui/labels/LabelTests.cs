/*
 * Checks what labels put on the screen, largely by comparing whole captured pictures before and
 * after a change. xUnit builds a new instance for each test case, so the constructor gives each
 * its own off-screen game and canvas and Dispose ends that game, while the package from the
 * fixture is shared by the class. Show puts a label on the canvas, and Picture runs a frame before
 * it captures, so changes made since the last frame are in the picture.
 */
using System;
using System.IO;
using System.Linq;
using Engine;
using Engine.UI;
using SkiaSharp;
using Xunit;
using static Engine.RectTransform;

namespace Tests.engine.ui.labels;

public sealed class LabelTests : IClassFixture<BarePackage>, IDisposable
{
    readonly TestGame _game;
    readonly Canvas _canvas;

    public LabelTests(BarePackage package)
    {
        _game = new(o => o with { Package = package.File, Display = Display.OffScreen, Width = 200, Height = 100 });
        _canvas = new SceneObject("canvas").Add<Canvas>();
    }

    public void Dispose() => _game.Dispose();

    /// <summary>A label that generates its letters itself.</summary>
    sealed class Heir : Label
    {
        protected override void FillMesh(MeshBuilder mesh)
        {
            Generator.Generate(Text, SettingsFor(RectTransform.Rect.Size));
            // The loop ends one quad before the last: of 12 vertices it adds the quads at 0 and 4,
            // not the one at 8. With no vertices the bound is negative and nothing is added.
            for (var i = 0; i < Generator.Vertices.Length - 4; i += 4) mesh.AddQuad(Generator.Vertices.Slice(i, 4));
        }
    }

    /// <summary>Puts brackets before its text: one for every ten of its font size.</summary>
    sealed class Framed : Label
    {
        public override string Text
        {
            get => base.Text;
            // The division is between integers, so size 10 gives one bracket, 25 gives two and 9
            // none. The size counts at the moment of setting, and text read from the getter would
            // get its brackets a second time if it were set again.
            set => base.Text = new string('[', FontSize / 10) + value;
        }
    }

    Label Show(string text, float x = 10) => Show<Label>(text, x);

    T Show<T>(string text, float x = 10) where T : Label, new()
    {
        var label = new SceneObject("label").Add<T>();
        label.Transform.SetParent(_canvas.Transform, false);
        // Anchors and pivot in the upper left corner make the position count from there: x to the
        // right, and -10 means 10 units down.
        label.RectTransform.AnchorMin = label.RectTransform.AnchorMax = label.RectTransform.Pivot = new(0, 1);
        label.RectTransform.AnchoredPosition = new(x, -10);
        label.Text = text;
        return label;
    }

    Color32[] Picture()
    {
        _game.Step();
        return Screen.Capture();
    }

    [Fact]
    public void Letters_stand_on_whole_pixels()
    {
        _canvas.ScaleFactor = 1.5352f;
        // Dividing by the scale puts the label 10 pixels from the left edge, whatever the factor.
        var label = Show("灯笼 ill", 10 / _canvas.ScaleFactor);
        var expected = Picture();
        // Two empty pictures would be equal too, so enough fully red pixels must be there first.
        Assert.True(expected.Count(c => c.r == 255) > 100);
        // 0.3 units are 0.46 pixels at this scale, less than half a pixel, so the letters must
        // stay on the same pixels.
        label.RectTransform.AnchoredPosition += new Vector2(0.3f, 0);
        Assert.Equal(expected, Picture());
    }

    [Fact]
    public void Letters_are_drawn_anew_for_another_scale()
    {
        var label = Show("灯笼");
        label.FontSize = 40;
        var expected = Picture();
        label.FontSize = 20;
        // Half the size at half the distance gives the first picture again at scale 2: 20 * 2 = 40
        // and 5 * 2 = 10. The picture at scale 1 comes between, so letters already drawn at the
        // smaller size must be replaced.
        label.RectTransform.AnchoredPosition = new(5, -5);
        _canvas.ScaleFactor = 1;
        Assert.NotEqual(expected, Picture());
        _canvas.ScaleFactor = 2;
        Assert.Equal(expected, Picture());
    }

    [Fact]
    public void A_copy_takes_the_text_that_an_heir_has_converted()
    {
        var label = Show<Framed>("");
        // The size must be set before the text, because the setter of Framed derives the number of
        // brackets from it. A copy that sent the finished text through that setter would read
        // "[[灯笼".
        label.FontSize = 10;
        label.Text = "灯笼";
        var copy = SceneObject.Copy(label.Object).Get<Framed>()!;
        Assert.Equal("[灯笼", copy.Text);
    }

    [Fact]
    public void Labels_outlive_the_emptying_of_the_pages()
    {
        Show("灯笼");
        var expected = Picture();
        var letters = string.Concat(Enumerable.Range('一', 60).Select(c => (char)c));
        var settings = new TextSettings { Extents = new(1000, 0), Vertical = Label.VerticalWrap.Overflow };
        // Every round asks for 60 letters in a size not used before, until the version of the
        // atlas changes. The label must then look as it did at first. Without such a change the
        // loop runs out and the test fails, as it has proved nothing.
        for (var size = 300; size > 0; size--)
        {
            var version = GlyphAtlas.Version;
            new TextGenerator().Generate(letters, settings with { FontSize = size });
            _game.Step();
            if (version == GlyphAtlas.Version) continue;
            Assert.Equal(expected, Picture());
            return;
        }
        Assert.Fail("The pages never became full");
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_font_shows_as_soon_as_its_bundle_is_there(bool heir)
    {
        var label = heir ? Show<Heir>("灯笼") : Show("灯笼");
        label.Font = (Font)AwaitedAssets.Get("fonts", "a.ttf", typeof(Font))!;
        // The picture is taken while the bundle doesn't exist yet. The bundle later brings the
        // bytes of the default font, so the picture has to stay the same, and the event is what
        // shows that the label was set again.
        var expected = Picture();
        var isSetAgain = false;
        label.VerticesDirty += () => isSetAgain = true;

        using var stream = Font.Default.Typeface.OpenStream();
        var writer = new BundleWriter("fonts");
        writer.Add("a.ttf", typeof(Font), SKData.Create(stream).ToArray());
        // The name of the bundle and that of the asset must match those the label's font was
        // requested with.
        var file = Path.Combine(_game.Folder, "fonts");
        File.WriteAllBytes(file, writer.Write());
        AssetBundle.LoadFromFile(file);
        Assert.Equal(expected, Picture());
        Assert.True(label.Font && isSetAgain);
    }

    [Fact]
    public void A_fitted_label_follows_its_text_and_its_width()
    {
        var label = Show("口口口");
        label.FontSize = 20;
        var fitter = label.Object.Add<ContentFitter>();
        (fitter.Horizontal, fitter.Vertical) = (ContentFitter.Fit.Preferred, ContentFitter.Fit.Preferred);
        _game.Step();
        // Three square letters of size 20 are 60 wide. The next text has four in its longer line,
        // so 80, and two lines.
        Assert.Equal(60, label.RectTransform.Rect.width, 0.01f);
        var height = label.RectTransform.Rect.height;
        label.Text = "口口口口\n口";
        _game.Step();
        Assert.Equal(new Vector2(80, 2 * height), label.RectTransform.Rect.Size, (a, b) => Vector2.Distance(a, b) < 0.01f);

        fitter.Horizontal = ContentFitter.Fit.Unconstrained;
        _game.Step();
        // A width of 40 holds two letters, so the five letters break into 2 + 2 and 1: three
        // lines.
        label.RectTransform.SetSize(Axis.Horizontal, 40);
        _game.Step();
        Assert.Equal(3 * height, label.RectTransform.Rect.height, 0.01f);

        // The height follows as well when the layout of a parent changes the width.
        var row = new SceneObject().Add<RowLayout>();
        var room = new SceneObject().Add<LayoutElement>();
        room.Transform.SetParent(row.Transform, false);
        label.Transform.SetParent(room.Transform, false);
        // Stretched anchors with no extra size make the label as wide as the room, while its
        // fitter goes on setting the height.
        label.RectTransform.AnchorMin = default;
        label.RectTransform.AnchorMax = Vector2.One;
        label.RectTransform.SizeDelta = default;
        foreach (var (width, lines) in new[] { (80, 2), (40, 3), (20, 5) })
        {
            room.PreferredWidth = width;
            _game.Step(2);
            Assert.Equal(lines * height, label.RectTransform.Rect.height, 0.01f);
        }
    }
}
