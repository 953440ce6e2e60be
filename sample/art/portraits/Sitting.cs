using System;
using System.Linq;
using System.Runtime.InteropServices;
using Engine;
using KZ;
using SkiaSharp;

namespace Drawing;

/// <summary>A figure in its idle pose, in three-quarter view before a camera. Frames are rectangles in the scene's x and y.</summary>
sealed class Sitting : IDisposable
{
    /// <summary>A picture is rendered at this many times its size and scaled down, which smooths the edges.</summary>
    const int Oversampling = 3;

    readonly SceneObject _figure;
    readonly Camera _camera = new SceneObject("Camera").Add<Camera>();

    /// <summary>The posed vertices, each with the bone or object that moves it.</summary>
    readonly (Vector3 At, Transform Bone)[] _points;

    /// <summary>Null for a model whose template names no head.</summary>
    readonly Transform? _head;

    public Sitting(SceneObject figure)
    {
        _figure = figure;
        _camera.Orthographic = true;
        _camera.ClearFlags = ClearFlags.Color;
        _camera.Background = new(0, 0, 0, 0);
        figure.Transform.LocalRotation = Quaternion.Euler(0, 102, 0);
        // A pet's template has turned it already.
        var skeleton = figure.Transform.Find("Skeleton");
        if (skeleton) skeleton.LocalRotation = Quaternion.Identity;
        var skins = figure.GetAllBelow<SkinnedRenderer>().ToArray();
        // Shadow, glows and sparks would be cut off at the picture's edges. A model without a skin is made of plain meshes.
        foreach (var renderer in figure.GetAllBelow<Renderer>())
            renderer.Enabled = skins.Length > 0 ? renderer is SkinnedRenderer : renderer is MeshRenderer;
        var animator = figure.Get<Animator>();
        if (animator && animator.HasState("Battle_Idle")) animator.Play("Battle_Idle");
        Game.Step(0.001f);
        var nodes = figure.Get<KZPrefabNodeBindingComponent>();
        var head = nodes ? nodes.FindTransformByName("head") : null;
        _head = head ? head.Parent : null;
        _points = skins.Length > 0 ? [.. skins.SelectMany(Skin)] : [.. figure.GetAllBelow<MeshRenderer>().SelectMany(Mesh)];
    }

    public Rect Head => AroundHead(size: 1.42f, lower: -0.03f);

    /// <summary>Head and shoulders, and the hat in its whole width.</summary>
    public Rect Bust
    {
        get
        {
            var bust = AroundHead(size: 2.3f, lower: 0.04f);
            var hat = _points.Where(static point => point.Bone.Name == "Hat").Select(static point => point.At).ToArray();
            if (hat.Length == 0 || Around(hat).width * 1.08f <= bust.width) return bust;
            float side = Around(hat).width * 1.08f;
            return new(Around(hat).Center.x - side / 2, bust.Center.y - side / 2, side, side);
        }
    }

    /// <summary>The whole figure with its prop and a margin.</summary>
    public Rect Whole
    {
        get
        {
            var bounds = Around(_points.Select(point => point.At).ToArray());
            var size = new Vector2(bounds.width + bounds.height * 0.12f, bounds.height * 1.1f);
            return new(bounds.Center - size / 2, size);
        }
    }

    /// <summary>A picture that shows at least the frame, on a transparent background.</summary>
    public Picture Take(string name, int width, int height, Rect frame) => new(name, width, height, 0, canvas =>
    {
        var pixels = canvas.DeviceClipBounds.Size;
        _camera.OrthographicSize = MathF.Max(frame.height, frame.width * height / width) / 2;
        _camera.Transform.LocalPosition = new(frame.Center.x, frame.Center.y, -10);
        using var image = SKImage.FromPixelCopy(
            new SKImageInfo(pixels.Width, pixels.Height, SKColorType.Rgba8888, SKAlphaType.Premul),
            MemoryMarshal.AsBytes(Render(pixels.Width, pixels.Height).AsSpan()));
        canvas.DrawImage(image, new SKRect(0, 0, width, height), SKSamplingOptions.Default);
    });

    /// <summary>For a frame so narrow that only odd ends of them would show.</summary>
    public void HideProps()
    {
        foreach (var bone in _figure.GetAllBelow<Transform>().Where(bone => bone.Name.EndsWith("Prop"))) bone.LocalScale = Vector3.Zero;
    }

    public void Dispose()
    {
        SceneObject.DestroyNow(_figure);
        SceneObject.DestroyNow(_camera.Object);
    }

    /// <param name="size">In times of the head's own size.</param>
    /// <param name="lower">How far the frame's middle lies below the head's, as a share of the frame.</param>
    Rect AroundHead(float size, float lower)
    {
        var points = _points.Where(point => point.Bone == _head).Select(point => point.At).ToArray();
        if (points.Length == 0) return Whole;
        var head = Around(points);
        // A large head is most of its figure, and needs less room around it.
        var side = MathF.Pow((head.width + head.height) / 2, 0.7f) * 0.78f * size;
        return new(head.Center.x - side / 2, head.Center.y - side * (0.5f + lower), side, side);
    }

    static Rect Around(Vector3[] points)
    {
        var (min, max) = (points.Aggregate(Vector3.Min), points.Aggregate(Vector3.Max));
        return new(min.x, min.y, max.x - min.x, max.y - min.y);
    }

    /// <summary>By each vertex's main bone alone, which is close enough for framing.</summary>
    static (Vector3, Transform)[] Skin(SkinnedRenderer body)
    {
        var (bones, bindPoses) = (body.Bones, body.Mesh!.BindPoses);
        return [.. body.Mesh.Vertices.Zip(body.Mesh.Bones, (at, numbers) =>
        {
            var main = (int)numbers.x;
            return ((bones[main]!.ToWorld * bindPoses[main]).MultiplyPoint3x4(at), bones[main]!);
        })];
    }

    static (Vector3, Transform)[] Mesh(MeshRenderer part)
    {
        var mesh = part.Mesh;
        return mesh ? [.. mesh.Vertices.Select(at => (part.Transform.ToWorldPoint(at), part.Transform))] : [];
    }

    /// <summary>Premultiplied pixels, from the top row down.</summary>
    Color32[] Render(int width, int height)
    {
        var large = new Texture2D(width * Oversampling, height * Oversampling, mipMaps: false);
        var target = RenderTexture.GetTemporary(large.Width, large.Height, 24);
        _camera.TargetTexture = target;
        _camera.Render();
        RenderTexture.Active = target;
        large.ReadPixels(new(0, 0, large.Width, large.Height), 0, 0);
        RenderTexture.Active = _camera.TargetTexture = null;
        RenderTexture.ReleaseTemporary(target);
        var small = new Color32[width * height];
        for (var y = 0; y < height; y++)
            for (var x = 0; x < width; x++) small[(height - 1 - y) * width + x] = Average(large, x, y);
        SceneObject.DestroyNow(large);
        return small;
    }

    static Color Average(Texture2D large, int x, int y)
    {
        var sum = new Color(0, 0, 0, 0);
        for (var i = 0; i < Oversampling * Oversampling; i++)
            sum += large.GetPixel(x * Oversampling + i % Oversampling, y * Oversampling + i / Oversampling);
        return sum * (1f / (Oversampling * Oversampling));
    }
}
