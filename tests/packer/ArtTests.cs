/*
 * Packs small sets of art files, then checks what the game loads from them and what the packer
 * says about faulty ones. The two loading tests fill a TemporaryContent, pack it, start a TestGame
 * on the finished package and load assets by name, in that order, since the game is given the
 * package's path when it starts. The last test stops at packing and reads the places of the faults
 * out of the PackException.
 */
using System.IO;
using System.Linq;
using Engine;
using Packer;
using Tests.engine.graphics;
using Xunit;

namespace Tests;

/// <summary>Pictures, shaders and materials on their way from the artist's files into the game.</summary>
public sealed class ArtTests
{
    /// <summary>
    /// The defaults are a white tint and a shade of 1, which leave a white picture white, so a
    /// darker or coloured pixel in the test must come from the material's own values.
    /// </summary>
    const string Shader = """
        shader "Town/Flag"
        _MainTex texture
        _Shade float 1
        _Tint colour 1 1 1
        keywords TORN
        pass 0 { fragment { return texture(_MainTex, uv) * _Tint * _Shade; } }
        """;

    [Fact]
    public void A_material_finds_its_shader_and_pictures_in_the_package()
    {
        using var content = new TemporaryContent
        {
            ["art/bundle.txt"] = "town\n",
            ["art/Flag.png.txt"] = "pivot = 0, 1\nborder = 1,0,0,0\npixelsPerUnit = 2\nwrap = Clamp\nfilter = Point\n",
            ["art/Flag.shader"] = "\ufeff" + Shader, // some editors put a byte order mark in front
            ["art/Flag.mat"] = """
                <Material shaderFile="Flag.shader" queue="7">
                  <keywords><i>TORN</i></keywords>
                  <floats><i name="_Shade" value="0.5"/></floats>
                  <colors><i name="_Tint" value="1,1,0"/></colors>
                  <textures><i name="_MainTex" texture="Flag.png" scale="2,1"/></textures>
                </Material>
                """,
        };
        content.Write("art/Flag.png", Pixels.Picture(2, Color.White, Color.White, Color.White, Color.White).EncodePng());
        content.Pack();
        using var game = new TestGame(o => o with { Package = content.Package, Display = Display.OffScreen });
        var bundle = AssetBundle.LoadFromFile($"{Application.StreamingPath}/Bundles/Android/town", 10)!;

        var material = bundle.LoadAsset<Material>("Flag.mat")!;
        var sprite = bundle.LoadAsset<Sprite>("Flag.png")!;

        Assert.Equal("Flag", material.Name);
        Assert.Equal(("Town/Flag", 7, true, new Vector2(2, 1)),
            (material.Shader.Name, material.Queue, material.IsKeywordOn("TORN"), material.MainTextureScale));
        // White times the tint (1, 1, 0) times the shade 0.5 gives (0.5, 0.5, 0). The shade scales
        // alpha as well, so that is 128 too and not 255.
        Assert.Equal("128,128,0,128", Pixels.Draw(material).Text());
        // Material and sprite must share one texture object, so the picture's notes hold for both.
        Assert.Same(material.MainTexture, sprite.Texture);
        Assert.Equal((TextureWrap.Clamp, TextureFilter.Point), (sprite.Texture!.Wrap, sprite.Texture.Filter));
        // The extent is in units: 2 pixels at 2 pixels per unit make 1 unit. The pivot (0, 1) is
        // the origin, so the picture starts 0 to the left of it and 1 below it.
        Assert.Equal((new Rect(0, 0, 2, 2), new Vector2(0, 1), new Vector4(1, 0, 0, 0), new Rect(0, -1, 1, 1)),
            (sprite.Rect, sprite.Pivot, sprite.Border, sprite.Extent));
        // The shader is found by the name in its source, not by that of its file.
        Assert.Same(material.Shader, Engine.Shader.Find("Town/Flag"));
        Assert.Empty(game.Log);
    }

    [Fact]
    public void Pictures_follow_the_nearest_pictures_txt_and_their_own_notes_change_single_values_of_it()
    {
        using var content = new TemporaryContent
        {
            ["art/Resources/pictures.txt"] = "wrap = Clamp\nfilter = Point\npixelsPerUnit = 2\n",
            ["art/Resources/Town/pictures.txt"] = "wrap = Mirror\npixelsPerUnit = 4\n",
            ["art/Resources/Town/Flag.png.txt"] = "pixelsPerUnit = 8\n",
        };
        string[] pictures = ["Sky", "Town/Flag", "Town/Lanes/Lamp"];
        foreach (var name in pictures) content.Write($"art/Resources/{name}.png", Pixels.Picture(1, Color.White).EncodePng());
        content.Pack();
        using var game = new TestGame(o => o with { Package = content.Package });

        var sprites = pictures.Select(name => Resources.Load<Sprite>(name)!);

        // The nearest pictures.txt replaces an outer one as a whole. Town's file names no filter,
        // so its pictures get Bilinear and not the outer Point. Flag's own notes then change 4
        // pixels per unit to 8 and leave Mirror as it is, and Lamp takes Town's values from one
        // folder further up.
        Assert.Equal(
            [
                (TextureWrap.Clamp, TextureFilter.Point, 2),
                (TextureWrap.Mirror, TextureFilter.Bilinear, 8),
                (TextureWrap.Mirror, TextureFilter.Bilinear, 4),
            ],
            sprites.Select(sprite => (sprite.Texture!.Wrap, sprite.Texture.Filter, sprite.PixelsPerUnit)));
        // Other .txt files under Resources become text assets; this one is read as settings and
        // must not turn up in the game.
        Assert.Null(Resources.Load<TextAsset>("pictures"));
    }

    [Fact]
    public void Faulty_art_is_told_with_its_place()
    {
        using var content = new TemporaryContent
        {
            ["art/bundle.txt"] = "town\n",
            ["art/Empty.png"] = "",
            ["art/Film.avi"] = "no movie",
            ["art/Text.jpg"] = "no picture",
            ["art/Cut.shader"] = "shader \"Cut\"\n\npass 0 { blend rope }",
            ["art/Text.jpg.txt"] = "# fine\nsize = 3\nwrap = Round\n",
            ["art/pictures.txt"] = "wrap = Clamp\nfilter = None\n",
            ["movies/Film.avi"] = "no movie",
            ["movies/Notes.txt"] = "no movie either",
        };
        var errors = Assert.Throws<PackException>(content.Pack).Errors.Select(e => e.ToString().Replace(content.Source + "/", ""));
        Assert.Equal(
            [
                "art/Cut.shader:3", "art/Empty.png:1", "art/Film.avi:1", "art/Text.jpg:1", "art/Text.jpg.txt:2", "art/Text.jpg.txt:3",
                "art/pictures.txt:2", "movies/Film.avi:1", "movies/Notes.txt:1",
            ],
            errors.Select(e => e[..e.LastIndexOf(':', e.IndexOf(' '))]));
    }
}
