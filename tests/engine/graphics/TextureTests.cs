/*
 * Tests textures from file to screen: decoding and encoding pictures, loading them from bundles,
 * uploading them in the background, pixel formats, mipmaps and packing into an atlas. Most tests
 * change or evict a texture, blit it to a small render texture and compare the pixels, so that the
 * copy on the graphics device is checked and not just the one in memory. The tests of uploads call
 * Prefetch and then step the game, change the picture or end the game at different moments. Bundle
 * writes a real file into the game's folder and loads it.
 */
using System;
using System.IO;
using System.Linq;
using System.Threading;
using Engine;
using SkiaSharp;
using Xunit;
using static Tests.engine.graphics.Pixels;

namespace Tests.engine.graphics;

public sealed class TextureTests
{
    [Fact]
    public void A_picture_is_turned_once_when_read_and_once_when_written()
    {
        using var bitmap = new SKBitmap(1, 2, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        bitmap.SetPixel(0, 0, SKColors.Red);
        bitmap.SetPixel(0, 1, new(10, 20, 30, 40));
        // Loading replaces this size of 2 by 2 with that of the picture, 1 by 2.
        var texture = new Texture2D(2, 2);

        Assert.True(texture.LoadPicture(bitmap.Encode(SKEncodedImageFormat.Png, 100).ToArray()));

        Assert.Equal((1, 2), (texture.Width, texture.Height));
        // Pixels count from the lower left, so the lower row of the bitmap comes first. Encoding
        // turns the rows again, which puts red back on top.
        Assert.Equal(["10,20,30,40", "255,0,0,255"], texture.GetPixels().Select(p => p.Text()));
        using var written = SKBitmap.Decode(texture.EncodePng());
        Assert.Equal(SKColors.Red, written.GetPixel(0, 0));
    }

    [Fact]
    public void What_is_no_picture_leaves_a_small_texture()
    {
        var png = Picture(2, Color.Red, Color.Green, Color.Blue, Color.White).EncodePng();
        // A damaged header with a width and height of 2,147,483,647 pixels.
        var giant = png.ToArray();
        // The size starts at byte 16 of a PNG, after 8 bytes of signature and 4 each for the
        // length and the type of the first chunk.
        new byte[] { 0x7f, 0xff, 0xff, 0xff, 0x7f, 0xff, 0xff, 0xff }.CopyTo(giant, 16);
        // Beside the empty file and the text, one file is cut within the checksum of the header
        // and one after the header, where the size can still be read but the pixels are
        // incomplete.
        foreach (var file in new[] { [], "no picture"u8.ToArray(), png[..30], png[..50], giant })
        {
            var texture = new Texture2D(8, 8);
            Assert.False(texture.LoadPicture(file));
            Assert.Equal((2, 2), (texture.Width, texture.Height));
            Assert.Throws<InvalidDataException>(() => PackedPicture.SizeOf(file));
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_picture_of_a_bundle_can_be_read_and_changed_after_it_was_drawn_or_evicted(bool fetchesAgain)
    {
        using var game = Game();
        var bundle = Bundle(game, Picture(3, Color.Red, Color.Green, Color.White), "a");
        var texture = bundle.LoadAsset<Texture2D>("a")!;
        var target = new RenderTexture(3, 1);
        Graphics.Blit(texture, target);
        // The texture outlives its bundle and must still get its pixels back after the eviction
        // below.
        bundle.Unload(false);

        // Nothing has been set yet, so this must not replace the picture with empty pixels.
        texture.Apply();
        Graphics.Blit(texture, target);
        Assert.Equal("red green white", Read(target).Text());
        texture.Evict();
        // Without the prefetch, the blit itself has to bring the picture back.
        if (fetchesAgain) texture.Prefetch();
        Graphics.Blit(texture, target);
        Assert.Equal("red green white", Read(target).Text());
        Assert.Equal((Color32)Color.Green, (Color32)texture.GetPixel(1, 0));

        texture.SetPixel(0, 0, Color.Blue);
        // Uploads a single pixel. The other two must survive on the device and in memory, which
        // the two comparisons check separately.
        texture.Apply(0, 0, 1, 1);
        Graphics.Blit(texture, target);
        Assert.Equal("blue green white", Read(target).Text());
        Assert.Equal("blue green white", texture.GetPixels().Text());
    }

    [Fact]
    public void Unloading_frees_the_large_pictures_that_a_new_scene_does_not_show()
    {
        using var game = Game();
        var bundle = Bundle(game, new Texture2D(1024, 512), "left", "shown");
        var left = bundle.LoadAsset<Texture2D>("left")!;
        var shown = bundle.LoadAsset<Texture2D>("shown")!;
        var target = new RenderTexture(1, 1);
        Graphics.Blit(left, target);
        game.Step();
        // The order matters: one picture is drawn before the scene counts as loaded and the other
        // after it. Unloading then drops the first, although a variable here still refers to it.
        Time.SceneLoaded();
        game.Step();
        Graphics.Blit(shown, target);
        Resources.UnloadUnused();
        game.Step();
        Assert.Equal((true, false), (left.IsMissing, shown.IsMissing));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_packed_picture_shows_later_changes_whether_the_upload_thread_has_got_to_it_or_not(bool waits)
    {
        using var game = Game();
        var texture = Undecoded(Picture(2, Color.Red, Color.Green));
        texture.Prefetch();
        while (waits && texture.IsUploading) game.Step();
        // When the test hasn't waited, the upload may still be under way here. If it finished
        // later with the old pixels, it would overwrite the blue one.
        texture.SetPixel(0, 0, Color.Blue);
        texture.Apply(0, 0, 1, 1);
        var target = new RenderTexture(2, 1);
        Graphics.Blit(texture, target);
        Assert.Equal("blue green", Read(target).Text());
    }

    [Fact]
    public void A_game_can_end_and_a_picture_go_while_others_wait_for_their_upload()
    {
        // The first run draws the last picture after a single frame, whether it is uploaded or
        // not, and then ends the game. The second run waits for that upload first.
        for (var run = 0; run < 2; run++)
        {
            using var game = Game();
            var pictures = Enumerable.Range(0, 30).Select(static _ => Undecoded(Picture(1, Color.Red))).ToArray();
            foreach (var picture in pictures) picture.Prefetch();
            game.Step();
            // Takes a picture away while others may still be queued, so the queue must get past
            // one that no longer exists.
            SceneObject.DestroyNow(pictures[0]);
            while (run == 1 && pictures[^1].IsUploading) game.Step();
            var target = new RenderTexture(1, 1);
            Graphics.Blit(pictures[^1], target);
            Assert.Equal("red", Read(target).Text());
        }
    }

    [Fact]
    public void A_picture_that_is_decoded_as_a_game_ends_does_not_keep_later_ones_from_their_upload()
    {
        using var game = Game();
        // The upload thread is stopped before the picture is requested, and the work waiting for
        // the main thread is dropped after it. The later picture must still get through.
        TextureUploads.Stop();
        Undecoded(Picture(1, Color.Red)).Prefetch();
        MainThread.Forget();

        var later = Undecoded(Picture(1, Color.Red));
        later.Prefetch();
        game.Step();
        // Waits by the clock without further frames, so one step has to be enough. After 30
        // seconds it gives up and fails instead of hanging.
        Assert.True(SpinWait.SpinUntil(() => !later.IsUploading, TimeSpan.FromSeconds(30)));
    }

    [Theory]
    [InlineData(TextureFormat.RGBA32, "10,20,30,40")]
    [InlineData(TextureFormat.RGB24, "10,20,30,255")]
    [InlineData(TextureFormat.R8, "10,0,0,255")]
    [InlineData(TextureFormat.Alpha8, "255,255,255,40")]
    public void Every_format_shows_what_was_set(TextureFormat format, string seen)
    {
        using var game = Game();
        // With an odd width the rows aren't aligned to four bytes.
        var texture = new Texture2D(3, 3, format, false) { Filter = TextureFilter.Point };
        texture.SetPixel(2, 1, new Color32(10, 20, 30, 40));
        // Reads the copy in memory, which already has the limits of the format: RGB24 has no alpha
        // and gives 255, R8 keeps red alone, and Alpha8 gives white with the alpha.
        Assert.Equal(seen, ((Color32)texture.GetPixel(2, 1)).Text());
        var target = new RenderTexture(3, 3);
        Graphics.Blit(texture, target);
        // Index 5 is x = 2, y = 1 in rows of three. A new texture shows its pixels without a call
        // of Apply.
        Assert.Equal(seen, Read(target)[5].Text());

        // Uploads only a part of the texture, as the glyph atlas does.
        texture.SetPixel(1, 2, new Color32(10, 20, 30, 40));
        texture.SetPixel(0, 0, new Color32(10, 20, 30, 40));
        texture.Apply(1, 1, 2, 2);
        Graphics.Blit(texture, target);
        // Index 7 is x = 1, y = 2, inside the uploaded square. Index 0 was set too but lies
        // outside, so the target must not show it.
        Assert.Equal(seen, Read(target)[7].Text());
        Assert.NotEqual(seen, Read(target)[0].Text());
    }

    [Theory]
    [InlineData(1, 0.25, "25,35,45,255")]
    [InlineData(1, 0.75, "65,75,85,255")]
    [InlineData(2, 0.5, "45,55,65,255")]
    public void Mipmaps_average_the_pixels(int level, double x, string seen)
    {
        using var game = Game();
        var texture = new Texture2D(5, 2, TextureFormat.RGB24) { Filter = TextureFilter.Point };
        // Red is 0, 20, 40, 60, 80 in the lower row and 30 more in the upper. Level 1 has two
        // pixels: (0 + 20 + 30 + 50) / 4 = 25 and (40 + 60 + 70 + 90) / 4 = 65. The fifth column
        // is left out. Level 2 is their average, 45.
        texture.SetPixels([.. Enumerable.Range(0, 10).Select(i => (byte)(i % 5 * 20 + i / 5 * 30))
            .Select(red => new Color32(red, (byte)(red + 10), (byte)(red + 20)))]);
        var material = new Material(ShaderOf($$"""
            shader "Level"
            _MainTex texture white
            pass 0 { fragment { return textureLod(_MainTex, vec2({{x:0.00}}, 0.5), {{level}}.0); } }
            """));
        Assert.Equal(seen, Draw(material, source: texture).Text());
    }

    [Fact]
    public void Packing_tells_where_each_texture_went()
    {
        Texture2D?[] parts =
        [
            Picture(2, Color.Red, Color.Red),
            Picture(3, [.. Enumerable.Repeat((Color32)Color.Green, 9)]),
            null,
            Picture(1, Color.Blue),
        ];
        var atlas = new Texture2D(2, 2);

        var places = atlas.Pack(parts, 1, 64);

        // Looks at the upper left pixel of each place. The missing texture gets a white place of
        // one pixel, so the places keep the indices of the parts.
        Assert.Equal(["red", "green", "white", "blue"],
            places.Select(p => new[] { (Color32)atlas.GetPixel((int)(p.x * atlas.Width), (int)(p.YMax * atlas.Height) - 1) }.Text()));
        for (var i = 0; i < places.Length; i++)
        {
            Assert.Equal(parts[i] ? parts[i]!.Width : 1, places[i].width * atlas.Width);
            Assert.All(places.Skip(i + 1), other => Assert.False(other.Overlaps(places[i])));
        }
        // Two textures of 64 pixels can't fit into 32 at full size, so they have to shrink to stay
        // inside the atlas.
        Assert.All(new Texture2D(2, 2).Pack([new(64, 64), new(64, 64)], 0, 32), p => Assert.InRange(p.XMax, 0, 1));
        // Five places of one pixel don't fit into 2 by 2, and there is nothing left to shrink.
        Assert.Throws<ArgumentException>(() => atlas.Pack(new Texture2D?[5], 0, 2));
    }

    /// <summary>A loaded bundle that holds the picture under each name.</summary>
    static AssetBundle Bundle(TestGame game, Texture2D picture, params string[] names)
    {
        // Each name gets the same packed bytes. Point filtering keeps the colours exact when the
        // picture is drawn at its own size.
        var writer = new BundleWriter("pictures");
        var packed = PackedPicture.Write(picture.EncodePng(), TextureWrap.Clamp, TextureFilter.Point, mipMaps: true);
        foreach (var name in names) writer.Add($"{name}.png", typeof(Texture2D), packed);
        var file = Path.Combine(game.Folder, "pictures");
        File.WriteAllBytes(file, writer.Write());
        return AssetBundle.LoadFromFile(file)!;
    }
}
