/*
 * Checks the shape an Image gives its sprite: sliced, tiled, filled, kept in proportion, outlined,
 * or still waiting for its bundle. Each test sets up the image made in the constructor and calls
 * Draw, which updates the canvas and returns three corners for each triangle. Places then lists
 * where the corners lie, and Area adds up the triangles, so gaps, overlaps and stretched textures
 * show as wrong numbers.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using Engine;
using Engine.Rendering;
using Engine.UI;
using Tests.engine.templates;
using Xunit;

namespace Tests.engine.ui;

public sealed class ImageTests : IDisposable
{
    readonly TestGame _game = new(options => options with { Width = 200, Height = 100 });
    readonly Image _image;

    /// <summary>
    /// The image's lower left corner lies at 0, 0 and its sprite, 40 x 20 pixels with a border of 5, is shown at half its size.
    /// </summary>
    public ImageTests()
    {
        var canvas = new SceneObject().Add<Canvas>();
        _image = new SceneObject().Add<Image>();
        _image.Transform.SetParent(canvas.Transform, false);
        // Anchors and pivot at zero make positions on the canvas equal to distances from the
        // image's lower left corner.
        _image.RectTransform.AnchorMin = _image.RectTransform.AnchorMax = _image.RectTransform.Pivot = default;
        _image.Sprite = new(new Texture2D(40, 20), new(0, 0, 40, 20), default, 200, new(5, 5, 5, 5));
    }

    public void Dispose() => _game.Dispose();

    UIVertex[] Draw()
    {
        CanvasDrawings.Update();
        var drawing = Assert.Single(CanvasDrawings.All);
        return [.. drawing.Indices.Take(drawing.IndexCount).Select(i => drawing.Vertices[i])];
    }

    /// <summary>The area of all triangles, in units on the canvas and in pixels of the texture.</summary>
    static (float Shown, float Pixels) Area(UIVertex[] corners)
    {
        return (Sum(v => v.Position), Sum(v => Vector2.Scale(v.UV, new(40, 20))));

        // Clockwise triangles count as positive, so one that is wound the other way would lower
        // the sum and one drawn twice would raise it.
        float Sum(Func<UIVertex, Vector2> of) =>
            corners.Select(of).Chunk(3).Sum(t => (t[2].x - t[0].x) * (t[1].y - t[0].y) - (t[1].x - t[0].x) * (t[2].y - t[0].y)) / 2;
    }

    /// <summary>
    /// Rounds before removing duplicates, so tiny differences don't make two places out of one.
    /// </summary>
    static IEnumerable<float> Places(UIVertex[] corners, Func<UIVertex, float> of) =>
        corners.Select(v => MathF.Round(of(v), 3)).Distinct().Order();

    /// <summary>
    /// The border of 5 pixels is 2.5 units wide. A height of 3 has no room for two of them, so the
    /// border shrinks by 3 / 5 to 1.5, on the columns too. Tiles of the middle are 30 pixels or 15
    /// units wide: in a width of 45 they start at 2.5 and 17.5, and the last, from 32.5, is cut off
    /// at 42.5.
    /// </summary>
    [Theory]
    [InlineData(Image.Kind.Sliced, 60, 30, "0 2.5 57.5 60", "0 2.5 27.5 30")]
    [InlineData(Image.Kind.Sliced, 60, 3, "0 1.5 58.5 60", "0 1.5 3")]
    [InlineData(Image.Kind.Tiled, 45, 10, "0 2.5 17.5 32.5 42.5 45", "0 2.5 7.5 10")]
    [InlineData(Image.Kind.Simple, 60, 30, "0 60", "0 30")]
    public void Keeps_its_border_and_repeats_what_it_leaves(Image.Kind kind, float width, float height, string columns, string rows)
    {
        _image.DrawAs = kind;
        _image.RectTransform.SizeDelta = new(width, height);
        var corners = Draw();
        Assert.Equal((columns, rows),
            (string.Join(' ', Places(corners, v => v.Position.x)), string.Join(' ', Places(corners, v => v.Position.y))));
        // The parts must fill the whole rectangle once, without gaps or overlaps.
        Assert.Equal(width * height, Area(corners).Shown, 0.01f);
    }

    [Fact]
    public void Lies_beside_its_new_pivot()
    {
        _image.RectTransform.SizeDelta = new(20, 10);
        _image.RectTransform.AnchoredPosition = new(60, 30);
        // Makes the vertices for the old pivot first, from 60 to 80, so that the new pivot has to
        // replace them.
        Draw();
        _image.RectTransform.Pivot = Vector2.One;
        Assert.Equal([40, 60], Places(Draw(), v => v.Position.x));
    }

    [Theory]
    [InlineData(Image.FillMethod.Horizontal, 0, 1, 0.25f, "0,0 15,30")]
    [InlineData(Image.FillMethod.Horizontal, 1, 1, 0.25f, "45,0 60,30")]
    [InlineData(Image.FillMethod.Vertical, 2, 1, 0.5f, "0,15 60,30")]
    [InlineData(Image.FillMethod.Quarter, 1, 0, 0.5f, "0,0 60,30")]
    [InlineData(Image.FillMethod.Quarter, 1, 1, 0.25f, "35.147,0 60,30")]
    [InlineData(Image.FillMethod.Half, 3, 1, 0.5f, "0,0 60,15")]
    [InlineData(Image.FillMethod.Circle, 0, 0, 0.25f, "0,0 30,15")]
    [InlineData(Image.FillMethod.Circle, 2, 1, 0.375f, "0,0 30,30")]
    public void Shows_a_share_of_its_sprite(Image.FillMethod by, int origin, int winding, float amount, string covered)
    {
        _image.DrawAs = Image.Kind.Filled;
        _image.RectTransform.SizeDelta = new(60, 30);
        _image.FillBy = by;
        _image.FillEdge = (Image.EdgeOrigin)origin;
        // One number serves as both edge and corner, and FillBy decides which of them counts.
        _image.FillCorner = (Image.CornerOrigin)origin;
        _image.FillWinding = (Image.Winding)winding;
        _image.FillAmount = amount;
        var corners = Draw();
        var (x, y) = (Places(corners, v => v.Position.x).ToArray(), Places(corners, v => v.Position.y).ToArray());
        // Angles are measured as if the image were square. A quarter filled by 0.25 turns 22.5
        // degrees, whose tangent is 0.41421, so it covers 60 * 0.41421 = 24.853 of the width and
        // starts at 35.147.
        Assert.Equal(covered, $"{x[0]},{y[0]} {x[^1]},{y[^1]}");
        var (shown, pixels) = Area(corners);
        // The full image shows 800 pixels on 1800 units, which is 4 / 9. The same ratio for a part
        // means that the sprite is cut and not squeezed.
        Assert.Equal(shown * 4 / 9, pixels, 0.01f);
    }

    [Fact]
    public void Its_sprites_decide_on_its_own_size()
    {
        var rect = _image.RectTransform;
        (rect.AnchorMin, rect.AnchorMax) = (default, Vector2.One);
        // The image was stretched between its anchors. Taking the native size brings them together
        // and sets 40 x 20 pixels at half size, 20 x 10.
        _image.TakeNativeSize();
        Assert.Equal((default, new Vector2(20, 10)), (rect.AnchorMax, rect.SizeDelta));

        _image.OverrideSprite = new(new Texture2D(10, 10), new(0, 0, 10, 10), default);
        _image.TakeNativeSize();
        Assert.Equal(new Vector2(10, 10), rect.Rect.Size);
        // Draw has to run before the batches are read, and the condition sees to that within the
        // one expression.
        Assert.Same(_image.OverrideSprite.Texture, Draw() is not null ? CanvasDrawings.All[0].Batches[0].Texture : null);

        _image.OverrideSprite = null;
        _image.PreserveAspect = true;
        rect.SizeDelta = new(40, 40);
        rect.Pivot = new(0, 1);
        rect.AnchoredPosition = new(0, 40);
        // In a square of 40, a sprite twice as wide as high is 20 high. The pivot at the top keeps
        // it against the upper edge, from 20 to 40.
        Assert.Equal([20, 40], Places(Draw(), v => v.Position.y));
    }

    [Fact]
    public void Effects_draw_beneath_and_leave_the_picture_its_vertices()
    {
        _image.Color = new(1, 1, 1, 0.5f);
        _image.Object.Add<Outline>().Color = Color.Red;
        Draw();
        var drawing = CanvasDrawings.All[0];
        // The outline adds four copies to the picture, so there are five rectangles with 4
        // vertices and 6 indices each.
        Assert.Equal((20, 30), (drawing.VertexCount, drawing.IndexCount));
        // The picture keeps vertices 0 to 3, but its indices come last, so it is drawn over the
        // copies.
        Assert.Equal(Enumerable.Range(0, 4), drawing.Indices[24..30].Distinct());
        // The outline takes on the image's alpha of 0.5 as well, hence 128 for both.
        Assert.Equal((new Color32(255, 255, 255, 128), new Color32(255, 0, 0, 128)),
            (drawing.Vertices[0].Color, drawing.Vertices[4].Color));
        Assert.Equal(drawing.Vertices[0].Position + new Vector3(1, -1, 0), drawing.Vertices[4].Position);
    }

    [Fact]
    public void Shows_its_sprite_as_soon_as_the_bundle_is_there()
    {
        _image.DrawAs = Image.Kind.Sliced;
        // The sprite is handed out before its bundle is loaded, and until then the image is drawn
        // with the white texture.
        _image.Sprite = (Sprite)AwaitedAssets.Get("icons", "a.png", typeof(Sprite))!;
        Draw();
        Assert.Same(Texture2D.White, CanvasDrawings.All[0].Batches[0].Texture);

        var writer = new BundleWriter("icons");
        writer.Add("a.png", typeof(Texture2D),
            PackedPicture.Write(new Texture2D(8, 8).EncodePng(), TextureWrap.Clamp, TextureFilter.Bilinear, false));
        var record = Packed.Record<Sprite>(
            ("texture", new AssetReference("a.png", typeof(Texture2D))),
            ("rect", new Rect(0, 0, 8, 8)),
            ("border", new Vector4(2, 2, 2, 2)));
        var (sprite, _) = TreeWriter.Write(new() { Records = { record } });
        // Texture and sprite share a name and are told apart by their type. The sprite's entry
        // lists the texture it needs.
        writer.Add("a.png", typeof(Sprite), sprite, [new("icons", "a.png", typeof(Texture2D))]);
        var file = Path.Combine(_game.Folder, "icons");
        File.WriteAllBytes(file, writer.Write());
        AssetBundle.LoadFromFile(file);
        // The image was not given its sprite again, so loading must have filled the one it holds.
        // With its border, the sprite is drawn in nine parts of 6 indices each.
        Assert.Equal(54, Draw().Length);
        Assert.Same(_image.Sprite.Texture, CanvasDrawings.All[0].Batches[0].Texture);
    }
}
