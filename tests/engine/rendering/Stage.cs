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

    /// <summary>Pixels of the screen after one more frame, row by row from the lower left.</summary>
    public string Shown => string.Join(" ", Frame().Select(p => new[] { p }.Text()));

    public string At(int x, int y) => new[] { Frame()[y * Screen.Width + x] }.Text();

    public Color32[] Frame()
    {
        Game.Step();
        return Screen.Capture();
    }

    /// <summary>Sees one unit in each pixel of a target so high, from its middle.</summary>
    public static Camera Look(float height)
    {
        var o = new SceneObject("Camera") { Tag = "MainCamera" };
        o.Transform.LocalPosition = new(0, 0, -10);
        var camera = o.Add<Camera>();
        (camera.Orthographic, camera.OrthographicSize, camera.ClearFlags, camera.Background) = (true, height / 2, ClearFlags.Color, Color.Black);
        return camera;
    }

    /// <summary>A plain rectangle, from its lower left corner.</summary>
    public static SpriteRenderer Sprite(Color32 color, float x, float y, float width, float height, float z = 0)
    {
        var sprite = new Sprite(Pixels.Picture(1, new Color32(255, 255, 255)), new(0, 0, 1, 1), default, 1);
        var o = new SceneObject("Sprite");
        (o.Transform.LocalPosition, o.Transform.LocalScale) = (new(x, y, z), new(width, height, 1));
        var renderer = o.Add<SpriteRenderer>();
        (renderer.Sprite, renderer.Color) = (sprite, color);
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
