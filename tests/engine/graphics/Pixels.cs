using System.Linq;
using Engine;

namespace Tests.engine.graphics;

/// <summary>Helpers that draw without a window and read the pixels.</summary>
static class Pixels
{
    public static TestGame Game(int width = 64, int height = 48) =>
        new(o => o with { Display = Display.OffScreen, Width = width, Height = height });

    /// <summary>A texture of these pixels, row by row from the lower left.</summary>
    public static Texture2D Picture(int width, params Color32[] pixels)
    {
        var texture = new Texture2D(width, pixels.Length / width, mipMaps: false) { Filter = TextureFilter.Point };
        texture.SetPixels(pixels);
        return texture;
    }

    /// <summary>The picture as a scene gets it from its bundle.</summary>
    public static Texture2D Undecoded(Texture2D picture)
    {
        var texture = (Texture2D)AwaitedAssets.Empty(typeof(Texture2D))!;
        texture.DecodeLater(PackedPicture.Write(picture.EncodePng(), default, default, mipMaps: false));
        texture.State = EngineObject.Life.Alive;
        return texture;
    }

    public static Color32[] Read(RenderTexture? from, int width = 0, int height = 0)
    {
        var before = RenderTexture.Active;
        RenderTexture.Active = from;
        var texture = new Texture2D(width > 0 ? width : from!.Width, height > 0 ? height : from!.Height);
        texture.ReadPixels(new(0, 0, texture.Width, texture.Height), 0, 0);
        RenderTexture.Active = before;
        return texture.GetPixels();
    }

    public static Shader ShaderOf(string text)
    {
        var shader = new Shader();
        shader.Read("test.shader", text);
        return shader;
    }

    /// <summary>Draws a pass of the material over a target of one pixel and returns its colour.</summary>
    public static Color32 Draw(Material material, int pass = -1, Texture? source = null, Color? before = null)
    {
        var target = new RenderTexture(1, 1);
        if (before is { } color) Graphics.Blit(Picture(1, color), target);
        Graphics.Blit(source, target, material, pass);
        return Read(target).Single();
    }

    public static string Text(this Color32 c) => $"{c.r},{c.g},{c.b},{c.a}";

    /// <summary>The colours with their names, such as "red green", or as "64,0,0,255" if they have none here.</summary>
    public static string Text(this Color32[] colors) => string.Join(" ", colors.Select(Name));

    static string Name(Color32 c) => c.Text() switch
    {
        "255,0,0,255" => "red",
        "0,255,0,255" => "green",
        "0,0,255,255" => "blue",
        "255,255,255,255" => "white",
        "0,0,0,255" => "black",
        "0,0,0,0" => "clear",
        "255,0,255,255" => "magenta",
        var other => other,
    };
}
