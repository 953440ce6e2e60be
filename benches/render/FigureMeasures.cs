using System.Linq;
using Engine;
using KZ;
using Veltra.Framework;

namespace Bench.render;

/// <summary>Eight figures at their size in a battle, drawn with their own materials and with the engine's plain one.</summary>
public sealed class FigureMeasures : MeasuredGame
{
    static readonly string[] s_cast = ["Wren", "Isa", "Tolle", "Bram", "Toad", "Stalker", "Snapper", "SnufferLit"];

    readonly SceneObject _own, _plain;

    static FigureMeasures() => Modules.Add(typeof(Logger).Assembly);

    public FigureMeasures() : base(_ => SampleFolder.Path, scene: "", Display.OffScreen)
    {
        VeltraFramework.Start();
        KZAssetManager.getInstance.Init();
        var camera = new SceneObject().Add<Camera>();
        camera.Orthographic = true;
        camera.OrthographicSize = 3.2f;
        camera.ClearFlags = ClearFlags.Color;
        camera.Transform.LocalPosition = new(0, 1.4f, -10);
        _own = LineUp();
        _plain = LineUp();
        var lit = new Material(Shader.Find("Engine/Lit"));
        foreach (var renderer in _plain.GetAllBelow<Renderer>())
        {
            // The plain figures have neither shadows nor glows.
            renderer.Enabled = renderer is SkinnedRenderer;
            renderer.SharedMaterials = [.. renderer.SharedMaterials.Select(_ => lit)];
        }
    }

    [Measure("a frame with eight figures", Peer = nameof(WithEngineLit), Target = 1.5, TargetBytes = 0)]
    public void WithOwnShader() => Frame(own: true);

    public void WithEngineLit() => Frame(own: false);

    void Frame(bool own)
    {
        _own.SetActive(own);
        _plain.SetActive(!own);
        Game.Step(1 / 30f);
        FinishDrawing();
    }

    static SceneObject LineUp()
    {
        var rank = new SceneObject();
        foreach (var (place, name) in s_cast.Index())
        {
            var figure = ResourcesLoad.LoadInstantiate($"BundleResources/Character/{name}.prefab")!.Transform;
            figure.SetParent(rank.Transform, false);
            figure.LocalPosition = new(place * 1.3f - 4.8f, 0, 0);
            figure.LocalRotation = Quaternion.Euler(0, 90, 0);
        }
        return rank;
    }
}
