using System.Linq;
using Engine;
using Tests.engine.graphics;

namespace Tests.engine.rendering;

/// <summary>A screen of a few pixels with a camera that sees one unit of the scene in each.</summary>
sealed class Stage : System.IDisposable
{
    public readonly TestGame Game;
    public readonly Camera Camera;

    public Stage(int width = 8, int height = 4)
    {
        Game = Pixels.Game(width, height);
        Camera = Look(height);
    }

    /// <summary>The pixels after one more frame, row by row from the lower left, as "red green" or "64,0,0,255".</summary>
    public string Shown => string.Join(" ", Frame().Select(p => new[] { p }.Text()));

    public string At(int x, int y) => new[] { Frame()[y * Screen.Width + x] }.Text();

    public Color32[] Frame()
    {
        Game.Step();
        return Screen.Capture();
    }

    /// <summary>A camera that shows one unit in each pixel, for a target of this height.</summary>
    public static Camera Look(float height)
    {
        var o = new SceneObject("Camera") { Tag = "MainCamera" };
        o.Transform.LocalPosition = new(0, 0, -10);
        var camera = o.Add<Camera>();
        camera.Orthographic = true;
        camera.OrthographicSize = height / 2;
        camera.ClearFlags = ClearFlags.Color;
        camera.Background = Color.Black;
        return camera;
    }

    /// <summary>A rectangle of one colour. <paramref name="x"/> and <paramref name="y"/> are its lower left corner.</summary>
    public static SpriteRenderer Sprite(Color32 color, float x, float y, float width, float height, float z = 0)
    {
        var sprite = new Sprite(Pixels.Picture(1, new Color32(255, 255, 255)), new(0, 0, 1, 1), default, 1);
        var o = new SceneObject("Sprite");
        o.Transform.LocalPosition = new(x, y, z);
        o.Transform.LocalScale = new(width, height, 1);
        var renderer = o.Add<SpriteRenderer>();
        renderer.Sprite = sprite;
        renderer.Color = color;
        return renderer;
    }

    public static MeshRenderer Mesh(Color color, PrimitiveKind kind = PrimitiveKind.Quad)
    {
        var renderer = new SceneObject(kind.ToString()).Add<MeshRenderer>();
        renderer.Mesh = Engine.Mesh.Ready(kind);
        renderer.SharedMaterial = Plain(color);
        return renderer;
    }

    public static Material Plain(Color color) => new(Shader.Find("Engine/Unlit")) { Color = color };

    public void Dispose() => Game.Dispose();
}
